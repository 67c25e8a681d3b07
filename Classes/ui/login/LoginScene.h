#pragma once

// Tells the scene switcher about the login scene, and the game's services and controllers about both.
void addLoginScene();
