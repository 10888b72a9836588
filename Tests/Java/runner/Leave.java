package runner;

import org.engine.cpp.Engine;

/**
 * Ends the process in the middle of the first level. Arguments: library, assets, data folder. Before that, two starts have
 * failed and left no trace.
 */
public final class Leave {
    public static void main(String[] arguments) {
        System.load(arguments[0]);
        if (start("/no/assets", arguments[2]) || start(arguments[1], "/proc/none")) throw new AssertionError();
        if (!start(arguments[1], arguments[2])) throw new AssertionError();
        Play.frames(100);
        System.exit(0);
    }

    private static boolean start(String assets, String data) {
        return Engine.start(new GameActivity(), assets, data, GameActivity.WIDTH, GameActivity.HEIGHT);
    }
}
