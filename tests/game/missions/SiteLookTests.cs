using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Mission;
using Kr.Persistence;
using static Kr.Mission.KrConstructionSiteState;

namespace Game.Tests;

/// <summary>A finished house in each tile of a road that leads through the world from west to east.</summary>
public sealed class SiteLookTests : WorldFixture
{
    /// <summary>Tiles at both ends of the road, and from the player's tile to the last one that is seen from close by.</summary>
    private const int West = -5, East = 5, Near = 2;

    private const string HalfSite = "Site 0";

    /// <summary>All houses that were ever made.</summary>
    private readonly List<WeakReference> made = [];

    /// <summary>While it is reset, no house gets done.</summary>
    private readonly ManualResetEventSlim isFast = new(true);

    public SiteLookTests()
    {
        string[] houses = [.. Enumerable.Range(West, East - West + 1).Select(static x => "Mission_" + HouseAt(x))];
        Streaming.knownStaticRuntimeFiles = houses;
        foreach (string house in houses) Resources.Register("FinalState/" + house, () => Build(house));
        new SceneObject("sites").Add<KrConstructionSiteManager>(static manager => manager.build = static parent =>
        {
            for (int x = West; x <= East; x++) Place(parent, x);
        });
        Frames(20);
        Assert.True(KrManagerBase.AllManagersInitialized);
    }

    [Fact]
    public void Houses_leave_memory_when_many_others_were_seen_and_stand_again_when_the_player_comes_back()
    {
        const int All = East - West + 1, Kept = KrConstructionSiteManager.KEPT_LOOKS;
        Begin(MiddleOf(West, 0));
        for (int x = West; x <= East; x++) Arrive(x);
        Assert.Equal(All, made.Count);
        Assert.Equal(Near + 1 + Kept, CountInMemory());

        Arrive(East - Kept);
        Assert.Equal(All, made.Count); // those were kept
        Arrive(West);
        Assert.Equal(All + Near + 1, made.Count);
    }

    [Fact]
    public void The_player_waits_for_a_house_but_one_that_comes_when_he_has_left_is_not_kept()
    {
        isFast.Reset();
        Begin(MiddleOf(West, 0));
        Assert.False(KrAdministration.BringGround());
        Target.Position = MiddleOf(East, 0);
        Frames(3);
        isFast.Set();
        Arrive(East);
        Assert.Equal(Near + 1, CountInMemory());
    }

    /// <summary>Half of a site across the border of two tiles had no ground any more for whoever came back.</summary>
    [Fact]
    public void Ground_in_another_tile_stays_when_a_site_goes_out_of_reach()
    {
        Begin(MiddleOf(0, 0));
        Assert.True(IsGroundShown());
        Arrive(Near + 1);
        Assert.True(IsGroundShown());
        Arrive(0);
        Assert.True(IsGroundShown());

        static bool IsGroundShown() => Pools.StaticRagePool.ActiveNodes.Exists(static node => node.constructionSiteID == HalfSite);
    }

    /// <summary>The site in the middle reaches into the next tile.</summary>
    protected override string SiteOn(Int2 tile) => tile == new Int2(1, 0) ? HalfSite : "";

    /// <summary>Whoever waits for the ground finds all near houses in their places.</summary>
    private void Arrive(int x)
    {
        const int Patience = 2000;
        Target.Position = MiddleOf(x, 0);
        Frames(2);
        for (int i = 0; i < Patience && !KrAdministration.BringGround(); i++, Thread.Sleep(1)) Frames(1);
        for (int near = Math.Max(West, x - Near); near <= Math.Min(East, x + Near); near++)
            Assert.Contains(Pools.SceneryPool.ThingsOf(new(near, 0)), thing => thing.position == PlaceOf(near));
    }

    private int CountInMemory()
    {
        Frames(2);
        GC.Collect();
        return made.Count(static house => house.IsAlive);
    }

    private static string HouseAt(int x) => $"House {x}";

    private static Vector3 PlaceOf(int x) => MiddleOf(x, 0) + new Vector3(30, 0, 30);

    private static void Place(SceneObject parent, int x)
    {
        var place = new SceneObject($"Site {x}", parent);
        place.Transform.Position = PlaceOf(x);
        place.Add<KrConstructionSite>(site =>
        {
            site.siteID = place.Name;
            site.tileCoordinates = new(x, 0);
            site.hasTerrains = false;
            site.state = Final;
            site.finishedMissionId = HouseAt(x);
        });
    }

    private KrSceneNodeObject Build(string name)
    {
        isFast.Wait();
        var house = new Mesh(name);
        lock (made) made.Add(new(house));
        return new() { scenery = [new() { mesh = house, farMesh = house, rotation = Quaternion.Identity, scale = Vector3.One }] };
    }
}
