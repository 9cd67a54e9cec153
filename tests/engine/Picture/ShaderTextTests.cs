/*
 * Searches the GLSL files embedded in the engine's assembly for smoothstep calls with reversed
 * edges. One pattern finds edges that are plain numbers, which are then compared, the other finds
 * a middle plus and minus a number, which is reversed by its form alone. Edges written in other
 * ways are not looked at. The theory runs the same search on single calls, to prove that the
 * patterns find what they should.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Kr.Engine;

namespace Engine.Tests;

/// <summary>What drivers may treat differently, though most of them let it pass.</summary>
public sealed partial class ShaderTextTests
{
    /// <summary>GLSL leaves smoothstep undefined where its first edge is the higher one.</summary>
    [Fact]
    public void NoSmoothstepHasItsEdgesReversed()
    {
        string[] files = typeof(WorldPicture).Assembly.GetManifestResourceNames();
        string[] shaders = [.. files.Where(name => name.EndsWith(".glsl", StringComparison.Ordinal))];
        // Without this the test would pass with nothing checked if the shaders were no longer
        // embedded.
        Assert.NotEmpty(shaders);
        Assert.Empty(shaders.SelectMany(name => ReversedEdges(Read(name)).Select(call => $"{name}: {call}")));
    }

    [Theory]
    [InlineData("smoothstep(0.32, 0.05, x)", true)]
    [InlineData("smoothstep(-0.025, -0.085, sun.y)", true)]
    [InlineData("smoothstep(wave.y + 2.0, wave.y - 2.0, far)", true)]
    [InlineData("smoothstep(0.05, 0.32, x)", false)]
    [InlineData("smoothstep(-0.1, 0.1, r.y)", false)]
    [InlineData("smoothstep(roofs - 0.01, roofs + 0.01, r.y)", false)]
    public void ReversedEdgesAreFound(string call, bool isReversed) => Assert.Equal(isReversed, ReversedEdges(call).Any());

    private static IEnumerable<string> ReversedEdges(string shader) =>
        NumberedEdges().Matches(shader).Where(call => Number(call.Groups[1]) > Number(call.Groups[2]))
            .Concat(EdgesAroundAMiddle().Matches(shader)).Select(call => call.Value);

    /// <summary>
    /// The invariant culture keeps the point a decimal sign on machines set to a comma.
    /// </summary>
    private static float Number(Group text) => float.Parse(text.Value, CultureInfo.InvariantCulture);

    private static string Read(string name)
    {
        using var reader = new StreamReader(typeof(WorldPicture).Assembly.GetManifestResourceStream(name)!);
        return reader.ReadToEnd();
    }

    [GeneratedRegex(@"smoothstep\(\s*(-?[\d.]+)\s*,\s*(-?[\d.]+)\s*,")]
    private static partial Regex NumberedEdges();

    /// <summary>
    /// The \1 asks for the same middle in both edges, so "wave.y + 2.0, wave.y - 2.0" matches and
    /// "roofs - 0.01, roofs + 0.01" does not. Exactly one space is expected on each side of the
    /// signs.
    /// </summary>
    [GeneratedRegex(@"smoothstep\(\s*([\w.]+) \+ [\d.]+\s*,\s*\1 - [\d.]+\s*,")]
    private static partial Regex EdgesAroundAMiddle();
}
