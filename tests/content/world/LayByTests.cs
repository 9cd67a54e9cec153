using System.Numerics;
using Kr;
using Kr.Content.World;

namespace Content.Tests;

/// <summary>Whatever the game puts down outside of a site or yard waits there: in nobody's way, and able to drive off.</summary>
public sealed class LayByTests
{
    /// <summary>Metres; what is 0.3 m further counts, too.</summary>
    private const float HalfMachine = 1.6f, Step = 2;

    private const float Near = 150;

    private const int Fleet = 6;

    private static Layout World => Layout.Shared;

    /// <summary>They lie beside the lanes, so a wall, a tree or a bank would be all that can be in the way.</summary>
    [Fact]
    public void NothingStandsOnThemOrBetweenThemAndTheLane()
    {
        var faults = new SortedSet<string>();
        foreach (LayBy layBy in World.LayBys)
            for (float on = 0; on <= layBy.Length; on += Step)
            {
                float road = World.Ground.HeightAt(layBy.Road.Line.At(layBy.Road.Line.Nearest(layBy.At(on)).Along));
                for (float aside = -4; aside <= HalfMachine; aside += HalfMachine)
                {
                    Vector2 place = layBy.At(on, aside);
                    float height = World.Ground.HeightAt(place);
                    if (MathF.Abs(height - road) > 0.3f) faults.Add($"{layBy.Road.Name}: the ground at {layBy.Middle:0} isn't level");
                    if (Obstacles.StandAt(place.At(height + 1))) faults.Add($"{layBy.Road.Name}: something stands at {place:0}");
                }
            }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// Whoever drives straight on was stuck at a parked car, a tree or the next house; and in the open country, at a rail that led back to
    /// the road before a truck could.
    /// </summary>
    [Fact]
    public void NothingFirmStandsAheadOfThem() => Assert.Empty(
        from layBy in World.LayBys
        from beyond in new float[] { 2, 5, 8 }
        from aside in layBy.Road.Kind == RoadKind.Country ? new[] { -HalfMachine / 2, HalfMachine / 2 } : [-HalfMachine / 2]
        let place = layBy.At(layBy.Length + beyond, aside)
        where Obstacles.StandAt(place.At(World.Ground.HeightAt(place) + 1), isFirm: true)
        select $"{layBy.Road.Name}: something stands at {place:0}");

    [Fact]
    public void NoneIsInAnEntranceOrOnASite() => Assert.Empty(
        from layBy in World.LayBys
        from parcel in World.Parcels
        where Vector2.Distance(layBy.Middle, parcel.Area.Middle) < 200
        from step in Enumerable.Range(0, (int)(layBy.Length / Step) + 1)
        let place = layBy.At(step * Step)
        where parcel.Area.Grown(1).Contains(place) || parcel.Apron?.Contains(place) == true
        select $"{layBy.Road.Name}: {place:0} at {parcel.Plan.Id}");

    /// <summary>Also a rig of a tractor and a long trailer waits beside the road, and no lane is taken by a second row.</summary>
    [Fact]
    public void EachSiteHasRoomForAFleetAndForARig() => Assert.Empty(
        from parcel in World.Parcels
        where parcel.Plan is SitePlan
        let near = World.LayBys.Where(layBy => parcel.Area.DistanceTo(layBy.Middle) < Near).ToArray()
        where near.Sum(static layBy => layBy.Bays) < Fleet || !near.Any(static layBy => layBy.Bays > 1)
        select parcel.Plan.Id);
}
