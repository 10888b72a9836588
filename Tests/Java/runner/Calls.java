package runner;

import java.util.ArrayList;
import java.util.Arrays;
import java.util.List;
import java.util.Map;
import java.util.Set;
import java.util.TreeMap;
import java.util.concurrent.ConcurrentHashMap;
import java.util.stream.Collectors;
import java.util.zip.CRC32;

/** What the game has asked of the host. Every method of a host class begins with {@code note} or {@code answer}. */
public final class Calls {
    private static final Set<String> called = ConcurrentHashMap.newKeySet();
    private static final ThreadLocal<List<String>> recent = ThreadLocal.withInitial(ArrayList::new);

    public static void note(Object... arguments) {
        StackWalker.StackFrame method = StackWalker.getInstance(StackWalker.Option.RETAIN_CLASS_REFERENCE)
                .walk(frames -> frames.filter(frame -> frame.getDeclaringClass() != Calls.class).findFirst().get());
        called.add(method.getClassName() + "." + method.getMethodName() + method.getDescriptor());
        String list = Arrays.stream(arguments).map(Calls::describe).collect(Collectors.joining(", "));
        recent.get().add(method.getMethodName() + "(" + list + ")");
    }

    public static <T> T answer(T result, Object... arguments) {
        note(arguments);
        return result;
    }

    /** This thread's calls since it last asked, as "first(1, a); second()". */
    public static String take() {
        String all = String.join("; ", recent.get());
        recent.get().clear();
        return all;
    }

    /** Returns when it is done. */
    public static void onAnotherThread(Runnable work) {
        Thread thread = new Thread(work);
        thread.start();
        try {
            thread.join();
        } catch (InterruptedException problem) {
            throw new IllegalStateException(problem);
        }
    }

    static boolean wasCalled(String classNameAndDescriptor) {
        return called.contains(classNameAndDescriptor);
    }

    private static String describe(Object value) {
        if (value instanceof Object[] items) return Arrays.toString(items);
        if (value instanceof int[] numbers) return Arrays.toString(numbers);
        if (value instanceof Map<?, ?> map) return new TreeMap<>(map).toString();
        if (!(value instanceof byte[] bytes)) return String.valueOf(value);
        CRC32 sum = new CRC32();
        sum.update(bytes);
        return bytes.length + " bytes #" + sum.getValue();
    }
}
