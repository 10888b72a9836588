package runner;

import java.lang.invoke.MethodType;
import java.lang.ref.WeakReference;
import java.lang.reflect.Array;
import java.lang.reflect.Method;
import java.lang.reflect.Modifier;
import java.util.ArrayList;
import java.util.Arrays;
import java.util.List;

import com.facebook.appevents.b.AdSourceUtils;
import org.engine.cpp.Engine;
import org.engine.cpp.NativeUtils;

/**
 * Runs the tests of "crossings/" inside the started game, then calls every entry with nulls, and fails for each method
 * of the host that nobody called. Arguments: library, assets, data folder, and the names of all host classes.
 */
public final class Cross {
    private static native boolean runTests();

    private static native void runWork();

    public static void main(String[] arguments) throws Exception {
        Thread.setDefaultUncaughtExceptionHandler((thread, problem) -> {
            problem.printStackTrace();
            Runtime.getRuntime().halt(1);
        });
        System.load(arguments[0]);
        Calls.onAnotherThread(Cross::attributeBeforeTheStart);
        NativeUtils.notch = 26;
        Engine.start(new GameActivity(), arguments[1], arguments[2], GameActivity.WIDTH, GameActivity.HEIGHT);
        Engine.frame();
        boolean isGood = runTests();
        for (String name : Arrays.copyOfRange(arguments, 3, arguments.length)) isGood &= check(Class.forName(name));
        Engine.end();
        if (!isGood) throw new AssertionError("Not all has crossed.");
    }

    /** A phone may know where the install came from before the game has started. */
    private static void attributeBeforeTheStart() {
        for (Method method : AdSourceUtils.class.getDeclaredMethods()) {
            if (Modifier.isNative(method.getModifiers())) callWithNulls(method);
        }
        AdSourceUtils.receiveAdjustAdSource("early", "", "", 0);
    }

    private static boolean check(Class<?> host) {
        boolean isGood = true;
        for (Method method : host.getDeclaredMethods()) {
            int modifiers = method.getModifiers();
            if (host == Engine.class || !Modifier.isPublic(modifiers) || !Modifier.isStatic(modifiers)) continue;
            String name = host.getName() + "." + method.getName()
                    + MethodType.methodType(method.getReturnType(), method.getParameterTypes()).descriptorString();
            if (Modifier.isNative(modifiers)) {
                Calls.onAnotherThread(() -> callWithNulls(method));
                Engine.frame();
            } else if (!Calls.wasCalled(name)) {
                System.out.println("Nobody called " + name);
                isGood = false;
            }
        }
        return isGood;
    }

    private static void callWithNulls(Method entry) {
        Object[] nothings = Arrays.stream(entry.getParameterTypes())
                .map(type -> Array.get(Array.newInstance(type, 1), 0)).toArray();
        try {
            entry.invoke(null, nothings);
        } catch (ReflectiveOperationException problem) {
            throw new IllegalStateException(problem);
        }
    }

    // ---- What the tests call

    static void runWorkOnJavaThread() {
        Calls.onAnotherThread(Cross::runWork);
    }

    private static final List<WeakReference<Object>> seen = new ArrayList<>();

    static int[] reverse(int[] numbers, String text) {
        int[] reversed = new int[numbers.length];
        Arrays.setAll(reversed, i -> numbers[numbers.length - 1 - i]);
        for (Object each : List.of(numbers, text, reversed)) seen.add(new WeakReference<>(each));
        return reversed;
    }

    /** Of the objects that {@code reverse} has met. */
    static int countLiving() {
        System.gc();
        seen.removeIf(each -> each.refersTo(null));
        return seen.size();
    }
}
