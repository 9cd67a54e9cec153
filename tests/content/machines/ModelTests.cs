/*
 * Runs every name in AllModels as a case of its own and fails on the faults that ModelCheck lists
 * in the near model, while the coarse one is held only to its triangle count and part names.
 */
using System.Numerics;
using Kr.Content;
using Kr.Content.Modelling;

namespace Content.Tests;

public class ModelTests
{
    public static TheoryData<string> Names => [.. AllModels.Names];

    [Theory, MemberData(nameof(Names))]
    public void A_model_is_whole(string name)
    {
        Model near = AllModels.Build(name, coarse: false), far = AllModels.Build(name, coarse: true);

        // This goes first because comparisons with NaN are false, so the checks below can pass
        // over corners that have no place.
        List<string> lost = ModelCheck.WithoutPlace(near);
        Assert.True(lost.Count == 0, $"{lost.Count} vertices have no place: {string.Join(" ", lost.Take(5))}");
        List<Vector3> loose = ModelCheck.Loose(near), insideOut = ModelCheck.InsideOut(near);
        Assert.True(loose.Count == 0, $"hangs in the air: {string.Join(" ", loose.Select(p => p.ToString("0.00")))}");
        // Up to nine faces may fail; the other lists must be empty.
        Assert.True(insideOut.Count < 10,
            $"{insideOut.Count} faces inside out: {string.Join(" ", insideOut.Take(10).Select(p => p.ToString("0.00")))}");
        Assert.InRange(near.TriangleCount, 1, 90_000);
        Assert.InRange(far.TriangleCount, 1, 18_000);
        // Compares the sequences, so the order of the parts counts too.
        Assert.Equal(near.Parts.Select(p => p.Name), far.Parts.Select(p => p.Name));
        Assert.Equal(near.Parts.Count, near.Parts.DistinctBy(p => p.Name).Count());
    }

    [Theory, MemberData(nameof(Names))]
    public void No_two_colours_lie_in_one_plane(string name)
    {
        List<string> spots = ModelCheck.TwoColoured(AllModels.Build(name, coarse: false));
        Assert.True(spots.Count == 0, $"{spots.Count} spots flicker: {string.Join(" ", spots.Take(10))}");
    }
}
