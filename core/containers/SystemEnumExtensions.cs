using System.Runtime.CompilerServices;

namespace Kr;

/// <summary>Works on sets of flags.</summary>
public static class SystemEnumExtensions
{
    /// <summary>Whether every bit of the flag is set; an empty flag always is.</summary>
    public static bool Has<T>(this T value, T flag) where T : struct, Enum
    {
        if (Unsafe.SizeOf<T>() != sizeof(int)) return value.HasFlag(flag); // makes garbage until the compiler has settled
        int bits = Unsafe.As<T, int>(ref flag);
        return (Unsafe.As<T, int>(ref value) & bits) == bits;
    }

    [Unused]
    public static T Add<T>(this T value, T flag) where T : struct, Enum =>
        Combine(value, flag, static (a, b) => a | b, "Could not append value from enumerated type '{0}'.");

    [Unused]
    public static T Remove<T>(this T value, T flag) where T : struct, Enum =>
        Combine(value, flag, static (a, b) => a & ~b, "Could not remove value from enumerated type '{0}'.");

    private static T Combine<T>(T value, T flag, Func<int, int, int> combine, string problem) where T : struct, Enum
    {
        if (Unsafe.SizeOf<T>() != sizeof(int)) throw new ArgumentException(string.Format(problem, typeof(T).Name));
        return Unsafe.BitCast<int, T>(combine(Unsafe.BitCast<T, int>(value), Unsafe.BitCast<T, int>(flag)));
    }

    /// <summary>The type and the names of all members that share a bit with the value, such as "KrMachineState: Off | Always | ".</summary>
    [Unused]
    public static string ToFlagsString(this Enum value)
    {
        int bits = Convert.ToInt32(value);
        var names = Enum.GetValues(value.GetType()).Cast<Enum>().Where(member => (bits & Convert.ToInt32(member)) != 0);
        return $"{value.GetType().Name}: {string.Concat(names.Select(static name => $"{name} | "))}";
    }
}
