package runner;

/** What shows the game, as far as the game knows. */
public final class GameActivity {
    public static final int WIDTH = 270, HEIGHT = 520;
}
