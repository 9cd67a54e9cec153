using System.Diagnostics;

namespace Kr;

public static class HashSetExtensions
{
    public static T[] ToArray<T>(this HashSet<T> set)
    {
        var elements = new T[set.Count];
        set.CopyTo(elements);
        return elements;
    }
}

public static class SystemIOStreamExtensions
{
    private const int BlockSize = 32768;

    /// <summary>Copies what is left of a stream to another. Both stay open.</summary>
    [Unused] public static void CopyStream(this Stream input, Stream output) => input.CopyTo(output, BlockSize);
}

[Unused]
public static class StopwatchExtensions
{
    /// <summary>Calls a method and gives the whole milliseconds that it took. The stopwatch runs on.</summary>
    public static long RunTest(this Stopwatch stopwatch, Action testFunction)
    {
        stopwatch.Restart();
        testFunction();
        return stopwatch.ElapsedMilliseconds;
    }
}
