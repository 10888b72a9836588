package org.engine.cpp;

import runner.GameActivity;

/** Drives the game. The thread that calls {@code start} is its main thread, and calls all the others. */
public final class Engine {
    public static final int BEGAN = 0, MOVED = 1, ENDED = 2, CANCELLED = 3;

    /** Once in a process. False when the game could not be started. */
    public static native boolean start(Object activity, String assetsFolder, String dataFolder, int width, int height);

    /** Waits until the frame is due. False once the game has ended. */
    public static native boolean frame();

    /** In pixels, from the top left. */
    public static native void touch(int phase, int finger, float x, float y);

    public static native void pause();

    public static native void resume();

    public static native void end();

    /** The app's own: the whole game, from {@code start} to {@code end}. SDL's activity has it called. */
    public static void run() { GameActivity.play(); }
}
