package com.tarnix.q7302;

public class GameRenderer {
    native void start(int width, int height, String dataFolder);
}
