#pragma once

// The end of a login: back to the login scene, and all that belonged to the player is forgotten. Tables, request URL
// and chat connection stay.
namespace returntologin {

// The player logged out.
void all();
// The game ends, and may begin anew in the same process: without a login scene.
void nowhere();
// The chat server refused him, or he is logged in elsewhere: head-up display and scene switcher stay.
void playerOnly();

}  // namespace returntologin
