using System.Numerics;
using Kr;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.VisualFx;

namespace Game.Tests;

/// <summary>What a mission does with its site by itself.</summary>
public class SiteActionTests : SiteFixture
{
    private const float OnSite = 12.5f;

    [Theory, InlineData(true), InlineData(false)]
    public void Reset_ground_is_flat_and_its_edge_can_still_not_be_dug(bool isWhole)
    {
        Ground.SetHeightAtTextureIndex(64, 64, Ground.BaseHeight - 1, GroundType.SOIL, ignoreMinHeights: true);
        TerrainDataState edge = Ground.GetTopStateAtTextureIndex(0, 64);
        Assert.NotEqual(TerrainDataState.NONE, edge & TerrainDataState.UNDIGABLE);
        KrMission mission = Create<KrConditionDebug>(static _ => { }, place => place.Add<KrActionResetTerrain>(reset =>
        {
            reset.keepTextures = false;
            reset.resetWholeTerrain = isWhole;
            reset.markerPoints = [new(-12.5f, 0, -12.5f), new(-12.5f, 0, 12.5f), new(12.5f, 0, 12.5f), new(12.5f, 0, -12.5f)];
        }));
        Start(mission);
        Frames(mission, 5);
        Assert.Equal(Ground.BaseHeight, Ground.GetHeightAtIndex(64, 64), 0.02f);
        Assert.Equal(edge & KrTerrain.Border, Ground.GetTopStateAtTextureIndex(0, 64) & KrTerrain.Border);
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
        task.fullfillActions.Add(task.Object.Add<KrActionDeleteObjects>(static delete => delete.guids = ["bricks"]));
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
        KrMission mission = Create<KrConditionDebug>(static _ => { }, static place => place.Add<KrActionSetDaytime>(static day =>
        {
            day.partOfTheDay = KrPartOfTheDay.Dusk;
            day.stopDaytimeChange = true;
        }));
        Start(mission);
        Frames(mission, 3);
        Assert.False(sky.AnimateDayTime);
        mission.SkipCurrentSubmission();
        Frames(mission, 20);
        Assert.True(sky.AnimateDayTime);
    }

    [Fact]
    public void A_site_gets_its_light_back_once_the_mission_on_it_has_gone()
    {
        KrMission mission = Create<KrConditionDebug>(static _ => { });
        Start(mission);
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
        if (Directory.Exists(waiting)) Directory.Delete(waiting, recursive: true);
        File.WriteAllText(waiting, "");
        KrMission mission = Create<KrConditionDebug>(static _ => { });
        Start(mission);
        File.Delete(waiting);
        Assert.Equal(KrMissionConditionState.Active, TaskOf(mission).State);
        if (!wasSavedByAGameThatStopped) return;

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
}
