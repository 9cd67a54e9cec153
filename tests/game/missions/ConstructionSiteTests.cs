/*
 * Tests how construction sites change state and what follows from it: their bounds, their ground,
 * the sites they unlock, the roads they block, and what a saved game keeps. Begin builds the sites
 * that At describes under a new manager and lets it start up; tests then fetch them with Find and
 * change them with SetState. Restart stops the manager and sets it up again with the same sites,
 * which shows what is lost without a saved game.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.FileSystem;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.TrafficSystem;
using static Kr.Mission.KrConstructionSiteState;

namespace Game.Tests;

public sealed class ConstructionSiteTests : TerrainFixture
{
    private static readonly Int2 small = new(25, 25);

    /// <summary>
    /// Runs before each test case, since xUnit creates a new instance for each. The managers have
    /// to exist before Begin builds sites.
    /// </summary>
    public ConstructionSiteTests()
    {
        IdleManager.Add<KrLocationManager>();
        IdleManager.Add<KrMachineManager>();
        IdleManager.Add<KrCargoManager>();
    }

    private static KrConstructionSiteManager Sites => KrConstructionSiteManager.Instance;

    [Theory]
    [InlineData(0, 50, 25, 4)]
    [InlineData(90, 25, 50, 4)]
    [InlineData(270, 25, 50, 4)]
    [InlineData(180, 50, 25, 4)]
    public void A_quarter_turn_swaps_the_sides_of_a_site(int turn, int width, int depth, int corners)
    {
        Begin(At("A", 0, site => site.xLength = 50, turn));
        KrConstructionSite site = Find("A");
        Assert.Equal(new Vector2(width, depth), site.TopViewBounds.Size);
        Assert.Equal(corners, site.Bounds.Length);
        Assert.Equal(turn, site.SiteRotation);
        // For 50 by 25 m the points are (24, 11.5) and (11.5, 24) from the middle. The first is a
        // metre inside both borders, the second lies beyond the short side, so bounds that had not
        // been turned would fail.
        Assert.True(site.PointOnSite(site.Transform.Position + new Vector3(width / 2f - 1, 0, depth / 2f - 1)));
        Assert.False(site.PointOnSite(site.Transform.Position + new Vector3(depth / 2f - 1, 0, width / 2f - 1)) && width != depth);
        site.SetState(Construction, overrideUnlockedCheck: false, isRestore: false);
        Assert.Equal(site.Bounds, site.location!.bounds);
    }

    [Fact]
    public void Ground_can_be_dug_up_to_the_border_and_is_forgotten_once_something_stands_there()
    {
        Begin(At("A", 0, static site => site.hasTerrains = true));
        KrConstructionSite site = Find("A");
        site.SetState(Construction, overrideUnlockedCheck: false, isRestore: false);
        Frames(20);
        Assert.True(site.terrainsLoaded);
        KrTerrain cell = Assert.Single(site.terrains);
        // The border runs between texels 4 and 5 on the low sides and between 122 and 123 on the
        // high ones. Each is tested halfway along, at 64, so that no corner has a say.
        foreach (var (x, y) in new[] { (4, 64), (64, 4), (123, 64), (64, 123) }) Assert.True(IsFixed(x, y));
        foreach (var (x, y) in new[] { (5, 64), (64, 5), (122, 64), (64, 122) }) Assert.False(IsFixed(x, y));
        // The ground is changed and saved first, so that there is a file in the profile whose
        // disappearance can be seen once the site is final.
        Add(cell, 64, 64, -1);
        cell.BaseTerrain.SaveHeightData(false);
        Assert.NotNull(Manager.OpenProfileFile(KrTerrain.GetFileName(0, 0), cell.encodedColorArray.Length));

        site.SetState(Final, overrideUnlockedCheck: false, isRestore: false);
        Assert.Empty(site.terrains);
        Assert.Null(Manager.OpenProfileFile(KrTerrain.GetFileName(0, 0), cell.encodedColorArray.Length));

        bool IsFixed(int x, int y) => (cell.GetTopStateAtTextureIndex(x, y) & TerrainDataState.UNDIGABLE) != 0;
    }

    [Fact]
    public void A_finished_site_opens_those_that_follow_it_also_in_a_saved_game()
    {
        // The unknown id stands for a follower that doesn't exist; unlocking has to pass over it
        // and still open B.
        Begin(At("A", 0, static site => site.unlockConstructionSites = ["B", "unknown"]), At("B", 1, Lock));
        Assert.Null(KrConstructionSiteManager.GetSite("B", includeLockedSites: false));
        Find("A").SetState(Final, overrideUnlockedCheck: false, isRestore: false);
        Assert.Equal(Pre, Find("B").state);
        Find("B").SetState(Final, overrideUnlockedCheck: false, isRestore: false);
        Find("B").finishedMissionId = "House";
        string path = Path.Combine(Folders.Persistent, "sites.krp");
        var written = new KrProfileFile();
        written.Create(path);
        ((IKrSavedSection)Sites).OnSave(written);
        written.Write();

        // Puts both sites back to their first states. What is found after OnRestore therefore
        // comes from the file and not from memory.
        Restart();
        Assert.Equal((Pre, Locked), (Find("A").state, Find("B").state));
        using var read = new KrProfileFile();
        read.Open(path);
        ((IKrSavedSection)Sites).OnRestore(read);
        Assert.Equal((Final, Final), (Find("A").state, Find("B").state));
        Assert.Equal("House", Find("B").finishedMissionId);
    }

    [Fact]
    public void A_mission_gets_a_free_site_of_its_kind_or_else_a_finished_one()
    {
        // A, B and C fit the request. Each of the others differs in one respect: it is locked,
        // belongs to another stage, has ground to dig, or is too large.
        Begin(At("A", 0), At("B", 1), At("C", 2), At("Locked", 3, Lock),
            At("Other stage", 4, static site => site.evoStage = KrEVOStage.EVO2), At("Hard", 5, static site => site.hasTerrains = true),
            At("Larger", 6, static site => site.xLength = 50));
        Find("B").SetState(Final, overrideUnlockedCheck: false, isRestore: false);
        Find("C").SetState(Construction, overrideUnlockedCheck: false, isRestore: false);
        // The choice is random, so one correct answer proves little; thirty in a row do. B is
        // finished and may be chosen only when no fitting site is free, and C, under construction,
        // not at all.
        for (int i = 0; i < 30; i++) Assert.Equal("A", Choose());
        Find("A").SetState(Construction, overrideUnlockedCheck: false, isRestore: false);
        for (int i = 0; i < 30; i++) Assert.Equal("B", Choose());
        Find("B").SetState(Construction, overrideUnlockedCheck: false, isRestore: false);
        Assert.Null(Choose());

        static string? Choose()
        {
            KrConstructionSite? site =
                KrConstructionSiteManager.GetRandomSite(KrBuildingType.Special, small, [KrEVOStage.EVO1], needsTerrains: false);
            return site ? site.siteID : null;
        }
    }

    [Fact]
    public void Cars_keep_out_until_no_site_blocks_the_road()
    {
        var node = new TrafficSystemNode();
        KrTrafficSystemManager.RoadNetwork.trafficSystemNodes = [node];
        // Both sites block node 0. Node 7 doesn't exist in this network of one node and has to be
        // passed over. When A is finished B still blocks the road, so the node must stay blocked.
        Begin(At("A", 0, static site => site.blockerNodeIDs = [0, 7]), At("B", 1, static site => site.blockerNodeIDs = [0]));
        foreach (string id in new[] { "A", "B" }) Find(id).SetState(Construction, overrideUnlockedCheck: false, isRestore: false);
        Find("A").SetState(Final, overrideUnlockedCheck: false, isRestore: false);
        Assert.True(node.blocked);
        Restart();
        Assert.False(node.blocked);
    }

    [Fact]
    public void A_street_is_open_again_when_its_mission_is_given_up()
    {
        var node = new TrafficSystemNode();
        KrTrafficSystemManager.RoadNetwork.trafficSystemNodes = [node];
        // The path runs across the site from 2.5 to 22.5 m, inside the 25 m wide barrier, so that
        // its points are blocked together with the node and opened together.
        KrAgentSpawner people = new([new KrPath([new(2.5f, Ground, 12.5f), new(22.5f, Ground, 12.5f)], 3)]);
        IdleManager.Add<KrAgentManager>().agentSpawnerEVOI = people;
        Begin(At("A", 0, static site =>
        {
            site.blockerNodeIDs = [0];
            BoxCollider box = new SceneObject("Barrier", site.Object).Add<BoxCollider>(static box => box.Size = new(25, 3, 25));
            site.trafficBlocker = [box.Object.Add<KrTrafficBlocker>(made => made.collider = box)];
        }));
        Find("A").SetState(Construction, overrideUnlockedCheck: false, isRestore: false);
        Assert.True(node.blocked && people.isPathPointBlocked.All(static isBlocked => isBlocked));
        Find("A").SetState(Pre, overrideUnlockedCheck: false, isRestore: false);
        Assert.False(node.blocked || people.isPathPointBlocked.Any(static isBlocked => isBlocked));
    }

    [Fact]
    public void A_site_under_construction_waits_for_its_mission_when_a_game_is_loaded()
    {
        Begin(At("A", 0));
        // The saved state is Construction, but the site comes back as Pre and without a location.
        // The unknown id must not stop the loading.
        Sites.RestoreConstructionSites([new() { siteID = "A", state = Construction }, new() { siteID = "unknown", state = Final }]);
        Assert.Equal(Pre, Find("A").state);
        Assert.Null(Find("A").location);
    }

    /// <summary>
    /// Without the second line the lock would not be complete: a site that is locked this way is
    /// also Locked again after a restart.
    /// </summary>
    private static void Lock(KrConstructionSite site)
    {
        site.state = Locked;
        site.preStateWhenLocked = false;
    }

    /// <summary>A site of 25 by 25 m that can't be dug, unless told otherwise, on a place of its own.</summary>
    private static Action<SceneObject> At(string id, int number, Action<KrConstructionSite>? set = null, int turn = 0) => parent =>
    {
        var place = new SceneObject(id, parent);
        // The middles are 100 m apart, so number 1 reaches from 100 to 125 m. Even a site 50 m
        // long doesn't touch its neighbour.
        place.Transform.SetPose(new(12.5f + number * 100, Ground, 12.5f), Turn.Euler(0, turn, 0));
        place.Add<KrConstructionSite>(site =>
        {
            site.siteID = id;
            site.buildingType = KrBuildingType.Special;
            site.evoStage = KrEVOStage.EVO1;
            site.hasTerrains = false;
            // Comes last, so that a test's own settings replace the defaults above.
            set?.Invoke(site);
        });
    };

    private static void Begin(params Action<SceneObject>[] sites)
    {
        new SceneObject("sites").Add<KrConstructionSiteManager>(manager =>
            manager.build = parent => Array.ForEach(sites, site => site(parent)));
        Frames(8);
    }

    /// <summary>
    /// Each routine gets its frames before the next begins, so that the sites aren't set up while
    /// the old state is still being taken down.
    /// </summary>
    private static void Restart()
    {
        Sites.StartRoutine(Sites.Stop());
        Frames(2);
        Sites.StartRoutine(Sites.SetInitialValues());
        Frames(2);
    }

    /// <summary>
    /// Finds locked sites too. An unknown id gives null in spite of the exclamation mark, and the
    /// test then fails at its first use.
    /// </summary>
    private static KrConstructionSite Find(string id) => KrConstructionSiteManager.GetSite(id, includeLockedSites: true)!;
}
