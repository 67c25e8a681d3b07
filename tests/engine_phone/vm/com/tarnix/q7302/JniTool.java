package com.tarnix.q7302;

public class JniTool {
    static String address;

    static String getLocalMacAddress() {
        if (address == null) throw new IllegalStateException("no network");
        return address;
    }
}
