package runner;

import java.nio.file.Files;
import java.nio.file.Path;
import java.util.List;

import org.engine.cpp.Engine;
import org.engine.cpp.NativeUtils;

/**
 * Wins a level in the game's own library, which is started as SDL's activity does it. Arguments: library, assets, data
 * folder, a folder to announce, a file of taps, and what stands for SDL's library.
 */
public final class Play {
    public static void main(String[] arguments) throws Exception {
        System.load(arguments[0]);
        Calls.onAnotherThread(() -> NativeUtils.addAssetPath("early", arguments[3]));
        List<String> taps = Files.readAllLines(Path.of(arguments[4]));
        GameActivity.launch(arguments[0], arguments[5], () -> play(arguments[1], arguments[2], taps));
    }

    private static void play(String assets, String data, List<String> taps) {
        require(Engine.start(new GameActivity(), assets, data, GameActivity.WIDTH, GameActivity.HEIGHT));
        frames(60);
        Engine.pause();
        frames(10);
        Engine.resume();

        // A line is "frames before, x, y".
        for (String line : taps) {
            String[] words = line.split(" ");
            frames(Integer.parseInt(words[0]));
            float x = Float.parseFloat(words[1]), y = Float.parseFloat(words[2]);
            Engine.touch(Engine.BEGAN, 0, x, y);
            frames(3);
            Engine.touch(Engine.ENDED, 0, x, y);
        }
        frames(300);
        Engine.end();
        require(!Engine.frame());
    }

    static void frames(int count) {
        for (int i = 0; i < count; ++i) require(Engine.frame());
    }

    private static void require(boolean holds) {
        if (!holds) throw new AssertionError();
    }
}
