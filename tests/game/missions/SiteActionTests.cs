/*
 * Plays small missions on the fixture's site and checks what their actions do to ground, cargo,
 * daylight and saved state, and where machines may be put back. Most tests build a mission with
 * Create, start it, step it with Frames and then look at the world. Those about saving pass a
 * factory to SaveAndRestore, because the restored mission must be built again with the same
 * structure. The tests of free places fill the second step by hand and ask KrWorkAhead without
 * starting the mission, and the last one checks painted markers alone.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.TrafficSystem;
using Kr.VisualFx;

namespace Game.Tests;

/// <summary>What a mission does with its site by itself.</summary>
public class SiteActionTests : SiteFixture
{
    /// <summary>
    /// The same offset from Middle, along x and z, at which the fixture places the site.
    /// </summary>
    private const float OnSite = 12.5f;

    [Theory, InlineData(true), InlineData(false)]
    public void Reset_ground_is_flat_and_its_edge_can_still_not_be_dug(bool isWhole)
    {
        // Digs one spot a metre below the base height, so the later height check fails unless the
        // action really fills it.
        Ground.SetHeightAtTextureIndex(64, 64, Ground.BaseHeight - 1, GroundType.SOIL, ignoreMinHeights: true);
        // The state of the edge is noted before the reset and must carry the undigable flag, or
        // the comparison at the end would prove nothing.
        TerrainDataState edge = Ground.GetTopStateAtTextureIndex(0, 64);
        Assert.NotEqual(TerrainDataState.NONE, edge & TerrainDataState.UNDIGABLE);
        KrMission mission = Create<KrConditionDebug>(static _ => { }, place => place.Add<KrActionResetTerrain>(reset =>
        {
            reset.keepTextures = false;
            reset.resetWholeTerrain = isWhole;
            // The corners of the whole 25 by 25 metre site, measured from its middle, so the
            // marked area covers the dug spot also when resetWholeTerrain is false.
            reset.markerPoints = [new(-12.5f, 0, -12.5f), new(-12.5f, 0, 12.5f), new(12.5f, 0, 12.5f), new(12.5f, 0, -12.5f)];
        }));
        Start(mission);
        Frames(mission, 5);
        Assert.Equal(Ground.BaseHeight, Ground.GetHeightAtIndex(64, 64), 0.02f);
        Assert.Equal(edge & KrTerrain.Border, Ground.GetTopStateAtTextureIndex(0, 64) & KrTerrain.Border);
    }

    /// <summary>
    /// The last talks of a mission are held before the finished site, also when the game was left meanwhile; then the mission ends as any
    /// other.
    /// </summary>
    [Fact]
    public void A_tidied_site_has_no_dug_ground_and_can_still_be_finished()
    {
        // Called twice: for the first mission, and by SaveAndRestore for the one that takes up the
        // saved state.
        KrMission Tidied() => Create<KrConditionDebug>(static _ => { }, static place => place.Add<KrActionTidyUp>());
        KrMission mission = Tidied();
        Start(mission);
        Frames(mission, 5);
        Assert.Equal((0, KrConstructionSiteState.Construction), (Site.terrains.Count, Site.state));
        // Asks for the terrains to be loaded after the tidying; the count must still be 0 after
        // this and the restore.
        Site.HandleTerrains(load: true, deleteFromProfile: false, save: false); // as each site of a mission that goes on
        SaveAndRestore(ref mission, Tidied);
        Assert.Equal((0, KrConstructionSiteState.Construction), (Site.terrains.Count, Site.state));
        Site.SetState(KrConstructionSiteState.Final, overrideUnlockedCheck: false, isRestore: false);
        Assert.Equal((0, KrConstructionSiteState.Final), (Site.terrains.Count, Site.state));
    }

    [Fact]
    public void Things_come_with_a_step_and_go_when_the_mission_says_so()
    {
        KrMission mission = Create<KrConditionDebug>(static _ => { }, static place => place.Add<KrActionLoadObject>(static load =>
        {
            load.dynamicObjects = true;
            load.lifespan = KrMissionObjectLifespan.MissionEnd;
            load.templatePaths = ["Cargo/" + Bricks, "Cargo/" + Beam];
            load.guids = ["bricks", "beam"];
            load.positions = [Vector3.Zero, new(3, 0, 0)];
            load.rotations = [Quaternion.Identity, Quaternion.Identity];
        }));
        KrMissionCondition task = TaskOf(mission);
        // Fulfilling the task removes only the bricks. The beam is not in the list and lives until
        // the mission ends, which the waiting second step prevents, so it must still be there.
        task.fullfillActions.Add(task.Object.Add<KrActionDeleteObjects>(static delete => delete.guids = ["bricks"]));
        // Create had already updated the metadata before this action was added, so it is done
        // again before the start.
        mission.UpdateMetaData();
        Start(mission);
        Frames(mission, 3);
        Assert.NotNull(Cargo.GetCargoByUID("bricks"));
        task.SkipCondition(null);
        Frames(mission, 20);
        Assert.Equal((null, true), (Cargo.GetCargoByUID("bricks"), Cargo.GetCargoByUID("beam") is not null));
    }

    [Fact]
    public void The_players_own_cargo_on_the_site_goes_to_the_warehouse()
    {
        Put(Bricks, OnSite);
        KrMission mission = Create<KrConditionDebug>(static _ => { }, static place => place.Add<KrActionClearSite>());
        Start(mission);
        Frames(mission, 5);
        Assert.Equal(1, Cargo.GetStoredCargoAmount(Bricks));
    }

    [Fact]
    public void The_day_stands_still_for_one_step()
    {
        KrVisualFxSystem sky = KrVisualFxSystem.Instance;
        sky.AnimateDayTime = true;
        KrMission mission = CreateAtDusk();
        Start(mission);
        Frames(mission, 3);
        Assert.False(sky.AnimateDayTime);
        // Saved within the step that stopped the day, so the restored mission must keep it
        // stopped.
        SaveAndRestore(ref mission, CreateAtDusk);
        Assert.False(sky.AnimateDayTime);
        mission.SkipCurrentSubmission();
        Frames(mission, 20);
        Assert.True(sky.AnimateDayTime);
        // Now the first step is over. Restoring must not run its daytime action again, or the day
        // would stop in a step that never asked for it.
        SaveAndRestore(ref mission, CreateAtDusk);
        Assert.True(sky.AnimateDayTime, "the next step goes on in its own hour");

        KrMission CreateAtDusk() => Create<KrConditionDebug>(static _ => { }, static place => place.Add<KrActionSetDaytime>(static day =>
        {
            day.partOfTheDay = KrPartOfTheDay.Dusk;
            day.stopDaytimeChange = true;
        }));
    }

    [Fact]
    public void A_site_gets_its_light_back_once_the_mission_on_it_has_gone()
    {
        KrMission mission = Create<KrConditionDebug>(static _ => { });
        Start(mission);
        // Takes hold of the bake job for the site's tile before the mission is aborted, so that
        // the end of the test can look for the site's ID among its triggers.
        KrVisualFxSystem.Instance.GetOrAddLightmapBakeJob(Site.tileCoordinates, out KrRuntimeLightMapBakeJob painting);
        painting.Pool();
        KrMissionManager.Instance.Wake();
        KrMissionManager.Instance.StartRoutine(mission.AbortMissionRoutine(isReturnToHomescreen: false, null));
        Frames(mission, 20);
        Assert.Equal(KrConstructionSiteState.Pre, Site.state);
        Assert.Contains(Site.siteID, painting.bakeTriggers);
    }

    [Fact]
    public void A_piece_that_never_moves_comes_back_with_its_step()
    {
        // The pile lies there before the mission starts. Nothing in the test creates it again
        // after it is destroyed, so only the restart of the step can bring it back, and its static
        // flag has to come along.
        Cargo.InstantiateCargoObject(Beam, Site.Transform.Position, Quaternion.Identity, "pile", "A1", "Trial");
        Cargo.GetCargoByUID("pile")!.KeepStill();
        KrMission mission = Create<KrConditionDebug>(static _ => { });
        Start(mission);
        Cargo.DestroyCargoObject("pile");
        mission.RestartCurrentSubmission();
        Frames(mission, 20);
        Assert.True(Cargo.GetCargoByUID("pile")?.data.isForceStatic);
    }

    /// <summary>A file where a folder should be fails like a full disk.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_step_has_its_tasks_though_nothing_can_be_written(bool wasSavedByAGameThatStopped)
    {
        string waiting = KrProfileManager.GetProfilePath(KrProfileSlot.Slot01) + "next";
        // A folder left at this path would make writing the file fail, so it goes first.
        if (Directory.Exists(waiting)) Directory.Delete(waiting, recursive: true);
        File.WriteAllText(waiting, "");
        KrMission mission = Create<KrConditionDebug>(static _ => { });
        Start(mission);
        // The obstacle is needed only during the start; removing it lets the folder be created
        // again afterwards.
        File.Delete(waiting);
        Assert.Equal(KrMissionConditionState.Active, TaskOf(mission).State);
        if (!wasSavedByAGameThatStopped) return;

        // Imitates a save made before any task was activated: the data is taken straight from the
        // mission and each task of the saved step is set to Inactive. Restoring must activate the
        // task all the same. SaveAndRestore would leave no chance to change the data in between.
        KrMissionPersistence saved = mission.GeneratePersistence();
        foreach (KrMissionConditionRestoreData task in saved.submissionRestoreData.Values.First().conditionRestoreData.Values)
            task.state = KrMissionConditionState.Inactive;
        mission.Object.DestroyNow();
        mission = Create<KrConditionDebug>(static _ => { });
        KrMissionManager.Instance.currentMission = mission;
        mission.StartRoutine(mission.RestoreMission(saved));
        Frames(mission, 10);
        Assert.Equal(KrMissionConditionState.Active, TaskOf(mission).State);
    }

    /// <summary>Places from the site's middle, to the right and away from the street.</summary>
    [Theory]
    [InlineData(-9, 8, true)]
    [InlineData(8, 9, false, "a piece is to be set there")]
    [InlineData(4, -1, false, "that is the way to it")]
    [InlineData(-8, 2, false, "there is to be dug")]
    [InlineData(9, -8, false, "a piece will be laid there")]
    [InlineData(-3, -9, false, "that is the gate")]
    [InlineData(12.4f, 4, false, "that is the fence")]
    [InlineData(0, 9, true, "that is work for later, when the site has been cleared again")]
    public void Machines_come_back_only_where_nothing_comes_next(float right, float ahead, bool isFree, string why = "")
    {
        // The second step gets four tasks in order: set a brick at (8, 9) while another is laid at
        // (9, -8), dig round (-8, 2), clear the site, dig round (0, 9). Both holes are the same
        // kind of work, but the second comes after the clearing, so a machine may stand there and
        // not on the first. The place at 12.4 is only 0.1 metres inside the edge at 12.5.
        KrMission mission = Create<KrConditionDebug>(static _ => { });
        KrSubmission next = mission.submissions[1];
        next.conditions.Clear();
        Add<KrConditionDeliverObjects>(next, static set =>
        {
            set.deliverMethod = KrConditionDeliverObjects.DeliverMethod.Position;
            set.cargoIDs = [Bricks];
            set.guids = ["slot"];
            set.positions = [new(8, 0, 9)];
            set.rotations = [Quaternion.Identity];
        }).initActions.Add(new SceneObject("Lay", next.Object).Add<KrActionLoadObject>(static load =>
        {
            load.dynamicObjects = true;
            load.templatePaths = ["Cargo/" + Bricks];
            load.positions = [new(9, 0, -8)];
            load.rotations = [Quaternion.Identity];
        }));
        Add<KrConditionDigging>(next, static dig => dig.markerPoints = Square(-8, 2));
        Add<KrConditionGroup>(next, static _ => { }).initActions.Add(new SceneObject("Clear", next.Object).Add<KrActionClearSite>());
        Add<KrConditionDigging>(next, static dig => dig.markerPoints = Square(0, 9));
        // Runs once the step has all its tasks and actions, and before KrWorkAhead looks through
        // them.
        mission.SetReferences();

        var work = new KrWorkAhead(TaskOf(mission), Site);
        Assert.Equal(next.conditions[0], work.Next);
        Assert.True(isFree == KrActionCallBack.IsFree(Site, work, Site.Transform.ToWorldPoint(new(right, 0, ahead))), why);
    }

    /// <summary>A digger that had stood beside its next hole found itself outside the street, with its back to it.</summary>
    [Fact]
    public void In_a_street_there_is_no_gate_to_keep_free()
    {
        // The blocker is what makes this a site in a street; without it the gate would have to be
        // kept free.
        Site.trafficBlocker.Add(Site.Object.Add<KrTrafficBlocker>());
        KrMission mission = Create<KrConditionDebug>(static _ => { });
        KrSubmission next = mission.submissions[1];
        next.conditions.Clear();
        Add<KrConditionDigging>(next, static dig => dig.markerPoints = Square(0, 2));
        mission.SetReferences();
        var work = new KrWorkAhead(TaskOf(mission), Site);
        // The corners of the hole lie at x from -1 to 1 and z from 1 to 3, so its middle is (0,
        // 2). The place tested next, at z = -4, is five metres before its near edge.
        Assert.Equal(0, KrUtil.Distance2d(Site.Transform.ToWorldPoint(new(0, 0, 2)), work.PlaceOfNext), 0.01f);
        Assert.True(KrActionCallBack.IsFree(Site, work, Site.Transform.ToWorldPoint(new(0, 0, -4))), "before the work");
        Assert.False(KrActionCallBack.IsFree(Site, work, Site.Transform.ToWorldPoint(new(0, 0, 2))), "on it");
    }

    /// <summary>A bar of paint crossed the ring round an island.</summary>
    [Fact]
    public void A_ring_is_painted_round_its_two_edges_only()
    {
        // Both loops repeat their first corner at the end, so each has five points and four sides.
        // The inner one is a third of the size and runs the other way round.
        List<Vector3> outer = [new(-3, 0, -3), new(-3, 0, 3), new(3, 0, 3), new(3, 0, -3), new(-3, 0, -3)];
        List<Vector3> inner = [.. outer.Select(static corner => corner / 3).Reverse()];
        List<KrDiggingAreaMarker> sides = KrMissionEarthLogicCommon.CreateAreaMarker([.. outer, .. inner], null, isLocal: false,
            color: null, alignToTerrain: false, showPosts: false, postHeight: 1);
        // Four outer and four inner sides have a length. The end point is an offset from the
        // side's start, so sides along an axis have X or Z at 0, while a bar from (-3, -3) to (-1,
        // -1) would be (2, 2) and fail the next check.
        Assert.Equal(8, sides.Count(static side => side.endPoint.Length() > 0));
        Assert.All(sides, static side => Assert.True(side.endPoint.X == 0 || side.endPoint.Z == 0, "none leads from edge to edge"));
    }

    /// <summary>
    /// Appends the task on an object of its own below the step, so the order of calls is the order
    /// of the work. The task is returned so that actions can be added to it.
    /// </summary>
    private static T Add<T>(KrSubmission step, Action<T> set) where T : KrMissionCondition, new()
    {
        T task = new SceneObject(typeof(T).Name, step.Object).Add(set);
        step.conditions.Add(task);
        return task;
    }

    /// <summary>
    /// Corners of a square two metres wide round the given middle, left open: Square(-8, 2) goes
    /// from (-9, 1) to (-7, 3).
    /// </summary>
    private static List<Vector3> Square(float right, float ahead) =>
        [new(right - 1, 0, ahead - 1), new(right - 1, 0, ahead + 1), new(right + 1, 0, ahead + 1), new(right + 1, 0, ahead - 1)];
}
