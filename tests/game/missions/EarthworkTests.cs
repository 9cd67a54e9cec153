/*
 * Tests earthwork tasks, from digging and filling to compacting and ripping, on a single square of
 * ground. Create gives a task its target heights and the texels that count; Work changes those
 * texels directly as machines would, and Frames lets ground and mission take notice. Progress,
 * state and the final shape are then compared with what Wanted asks for. Texels are numbered row
 * by row, x + y * 128, in all helpers, and heights are metres above the ground's BaseHeight.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Scene.Terrain.GroundType;

namespace Game.Tests;

public class EarthworkTests : SiteFixture
{
    /// <summary>
    /// The square covers texels 40 to 79 both ways, 1600 in all. As area lists them row by row, its
    /// first half is the 20 rows from y = 40 to 59.
    /// </summary>
    private const int From = 40, To = 80;

    /// <summary>The area that counts, texel by texel.</summary>
    private static readonly int[] area =
        [.. Enumerable.Range(From, To - From).SelectMany(static y => Enumerable.Range(From, To - From).Select(x => x + y * 128))];

    /// <summary>Metres above the site that each task wants at a texel.</summary>
    private static float Wanted(KrConditionTerrainBase task, int texel) => task switch
    {
        KrConditionDigging => -1,
        KrConditionUnloadBulk => 0.5f,
        KrConditionTerrainSculpting => texel % 128 * 0.02f,
        _ => 0,
    };

    public static TheoryData<Type> Kinds =>
    [
        typeof(KrConditionDigging), typeof(KrConditionUnloadBulk), typeof(KrConditionFlatten), typeof(KrConditionTerrainSculpting),
        typeof(KrConditionCompacting), typeof(KrConditionRipping),
    ];

    [Theory, MemberData(nameof(Kinds))]
    public void Half_the_work_is_half_the_progress_also_after_loading_and_the_rest_ends_the_task(Type kind)
    {
        // Has to come before the task starts, so that the uneven ground is what the task finds.
        Uneven(kind);
        KrMission mission = Create(kind);
        Start(mission);
        Work(mission, area[..(area.Length / 2)]);
        Frames(mission, 8);
        float half = TaskOf(mission).Progress;
        Assert.InRange(half, 0.5f, 0.68f);

        SaveAndRestore(ref mission, () => Create(kind));
        Assert.Equal(half, TaskOf(mission).Progress, 0.02f);
        Assert.Equal(KrMissionConditionState.Active, TaskOf(mission).State);

        Work(mission, area[(area.Length / 2)..]);
        Frames(mission, 20);
        Assert.Equal((KrMissionConditionState.Finished, 1), (TaskOf(mission).State, mission.CurrentSubmissionIndex));
        CheckFinalShape((KrConditionTerrainBase)TaskOf(mission));
    }

    [Theory, MemberData(nameof(Kinds))]
    public void Who_skips_earthwork_finds_it_done(Type kind)
    {
        Uneven(kind);
        KrMission mission = Create(kind);
        Start(mission);
        mission.SkipCurrentSubmission();
        Frames(mission, 15);
        Assert.Equal(1, mission.CurrentSubmissionIndex);
        CheckFinalShape((KrConditionTerrainBase)TaskOf(mission));
    }

    [Fact]
    public void Who_begins_earthwork_anew_finds_the_ground_as_it_was()
    {
        KrMission mission = Create(typeof(KrConditionDigging));
        Start(mission);
        Work(mission, area);
        mission.RestartCurrentSubmission();
        Frames(mission, 20);
        // The work is finished but no frame has run when the restart comes. Ground, progress and
        // the marked texels must all be back as they were at the start.
        Assert.Equal((KrMissionConditionState.Active, 0f), (TaskOf(mission).State, TaskOf(mission).Progress));
        Assert.Equal(0, HeightAt(area[100]), 0.01f);
        Assert.Equal(area.Length, Ground.ConditionIndices.Length);
    }

    [Fact]
    public void What_was_tipped_beside_the_area_is_raked_in_and_nothing_is_lost_or_fetched_from_afar()
    {
        // One strip of gravel begins 8 texels beside the area, the other 32. Each holds 40 * 6 *
        // 0.6 = 144 against the 1600 * 0.5 = 800 that is wanted, so the near one can fill about
        // 0.18 of it.
        const int Beside = 88, Afar = 112, Wide = 6;
        KrMission mission = Create(typeof(KrConditionUnloadBulk), static place => place.Add<KrActionRakeIn>());
        Start(mission);
        for (int y = From; y < To; y++)
            for (int x = 0; x < Wide; x++)
            {
                Shape(Beside + x + y * 128, 0.6f, GRAVEL);
                Shape(Afar + x + y * 128, 0.6f, GRAVEL);
            }
        double all = Ground.volume;
        // Counts from x = 106, six texels before the far strip, so that gravel sliding off its
        // edge isn't taken for a loss.
        float afar = Sum(Afar - Wide);
        Frames(mission, 600);
        Assert.InRange(TaskOf(mission).Progress, 0.1f, 0.3f);
        Assert.Equal(afar, Sum(Afar - Wide), 1f);
        Assert.Equal(all, Ground.volume, 1f);

        float Sum(int from) => Enumerable.Range(0, 128 * 128).Where(i => i % 128 >= from).Sum(HeightAt);
    }

    [Theory]
    [InlineData(0.7f, false)]
    [InlineData(0.82f, true)]
    public void The_crew_digs_the_last_crumbs_but_no_more(float dug, bool isEnough)
    {
        KrMission mission = Create(typeof(KrConditionDigging), static place => place.Add<KrActionLastBit>());
        Start(mission);
        // The task asks for 0.85, which is 1360 texels. With 0.82 dug about 48 are missing and the
        // crew finishes them; with 0.7 it is 240, and the task must stay open.
        Work(mission, area[..(int)(area.Length * dug)]);
        Frames(mission, 300);
        Assert.Equal(isEnough, TaskOf(mission).State == KrMissionConditionState.Finished);
    }

    [Fact]
    public void Earth_is_left_where_the_hole_is_not_deep_enough_and_nowhere_beside_it()
    {
        KrMission mission = Create(typeof(KrConditionDigging));
        Start(mission);
        // The hole is to be 1 m deep, so that much is left inside the area. Three texels beside it
        // nothing is wanted, and the answer is 0.
        Assert.Equal((1, 0), (LeftAt(area[100]), LeftAt(area[0] - 3)));
        Work(mission, area);
        Assert.Equal(0, area.Max(LeftAt), 0.05f);

        float LeftAt(int texel) => Ground.HeightLeftAt(PlaceOf(texel));
    }

    /// <summary>Bites beside the marked ground counted for nothing, and nobody said so.</summary>
    [Fact]
    public void The_mark_below_a_bucket_tells_by_its_colour_where_it_is_worth_digging()
    {
        Color? Tint(int texel, bool hasLoad = false) => BucketMark.TintAt(PlaceOf(texel), hasLoad);
        // The first is the texel (60, 60), in the middle and away from sliding sides; the second
        // lies three texels left of the area.
        int marked = area[area.Length / 2 + 20], beside = area[0] - 3;
        Assert.Equal((null, null), (Tint(marked), Tint(beside))); // nobody wants a hole yet
        KrMission mission = Create(typeof(KrConditionDigging));
        Start(mission);
        Color? red = Tint(beside);
        Assert.True(red is { R: > 0.9f, G: < 0.5f });
        Assert.Equal((null, null), (Tint(marked), Tint(beside, hasLoad: true))); // that may fall anywhere
        // Three texels stay undug, so a hole is still wanted somewhere while the marked place
        // itself is done and its mark fades.
        Work(mission, area[..^3]);
        Assert.True(Tint(marked) is { A: < 0.8f });
    }

    private Vector3 PlaceOf(int texel)
    {
        // Turns a texel into the place of its centre, hence the 0.5; without it the place would
        // lie on the edge between two texels. The height stays that of MinPosition.
        Vector3 size = (Ground.MaxPosition - Ground.MinPosition) / 128;
        return Ground.MinPosition + new Vector3(texel % 128 + 0.5f, 0, texel / 128 + 0.5f) * size;
    }

    [Fact]
    public void What_is_filled_up_is_remembered_also_when_other_material_covers_it_as_the_game_is_saved()
    {
        KrMission mission = Create(typeof(KrConditionUnloadBulk));
        Start(mission);
        Work(mission, area[..(area.Length / 2)]);
        // The sand lies outside the area, yet it brings Progress to 0, because the task wants
        // gravel. The saved fraction must still tell of the half that is filled.
        Shape(area[0] - 5, 0.1f, SAND);
        Frames(mission, 8);
        Assert.Equal(0, TaskOf(mission).Progress);
        var saved = (KrConditionTerrainBase.KrMissionConditionRestoreDataTerrain)TaskOf(mission).GetRestoreData(null);
        Assert.InRange(Assert.Single(saved.fractionProgress), 0.4f, 0.6f);
    }

    /// <summary>
    /// There was nothing to do then in the cell where the hole is to be now. But whoever closes the game right after the last bite has dug
    /// it.
    /// </summary>
    [Theory]
    [InlineData(0, KrMissionConditionState.Active)]
    [InlineData(0.98f, KrMissionConditionState.Finished)]
    public void A_hole_that_the_mission_has_moved_since_the_game_was_saved_is_still_to_be_dug(float progress, KrMissionConditionState state)
    {
        KrMission mission = Create(typeof(KrConditionDigging));
        Start(mission);
        var saved = (KrConditionTerrainBase.KrMissionConditionRestoreDataTerrain)TaskOf(mission).GetRestoreData(null);
        // The ground is undug in both cases and the saved fraction exceeds the 0.85 asked for. So
        // it is the saved progress that decides: near 1 the task counts as finished, at 0 it has
        // to be done again.
        saved.progress = progress;
        saved.fractionProgress = [0.9f]; // more than the task asks for
        TaskOf(mission).InitCondition(saved);
        Frames(mission, 20);
        Assert.Equal(state, TaskOf(mission).State);
    }

    /// <summary>The ground counts on while a menu stops the mission.</summary>
    [Fact]
    public void The_last_bite_before_a_menu_opens_is_saved()
    {
        KrMission mission = Create(typeof(KrConditionDigging));
        Start(mission);
        Work(mission, area);
        // Runs without the mission, so the ground counts the work but the task doesn't hear of it.
        // GetRestoreData must therefore ask the ground itself and not save the old progress of 0.
        Frames(8);
        Assert.Equal(0, TaskOf(mission).Progress);
        Assert.Equal(1, TaskOf(mission).GetRestoreData(null).progress);
    }

    private KrMission Create(Type kind, params Func<SceneObject, KrMissionAction>[] actions) => Create(place =>
    {
        var task = (KrConditionTerrainBase)place.Add(kind);
        var heights = new float[128 * 128];
        // Texels outside the area keep 0 and aren't listed in conditionIndices, so they don't
        // count towards the task.
        foreach (int texel in area) heights[texel] = Wanted(task, texel);
        task.targetGroundType = task is KrConditionUnloadBulk ? GRAVEL : NONE;
        task.minProgress = 0.85f; // the sides slide a little
        task.terrainFractions = [new(null) { targetHeights = heights, conditionIndices = area }];
        return task;
    }, actions);

    /// <summary>There is something to level.</summary>
    private void Uneven(Type kind)
    {
        // Level ground is what this task asks for, so on untouched ground there would be no work.
        // The other kinds want something that isn't there yet.
        if (kind != typeof(KrConditionFlatten)) return;
        foreach (int texel in area) Shape(texel, 0.4f, SOIL);
    }

    private void Shape(int texel, float height, GroundType type) =>
        Ground.SetHeightAtTextureIndex(texel % 128, texel / 128, Ground.BaseHeight + height, type, ignoreMinHeights: true);

    /// <summary>Does with the ground what machines would.</summary>
    private void Work(KrMission mission, int[] texels)
    {
        var task = (KrConditionTerrainBase)TaskOf(mission);
        // Some tasks want a state of the ground, such as compacted, and leave its height alone;
        // the rest want a height, in soil where no material is asked for. No frame runs here, so
        // the caller has to let the mission take notice.
        foreach (int texel in texels)
            if (task.TerrainState != TerrainDataState.NONE)
                Ground.AddStateAtTextureIndex(texel % 128, texel / 128, task.TerrainState, checkCondition: true);
            else Shape(texel, Wanted(task, texel), task.targetGroundType == NONE ? SOIL : task.targetGroundType);
    }

    private float HeightAt(int texel) => Ground.GetHeightAtIndex(texel % 128, texel / 128) - Ground.BaseHeight;

    private void CheckFinalShape(KrConditionTerrainBase task)
    {
        // In the middle, where no slope slides in from the sides.
        int texel = 60 + 60 * 128;
        // For the sculpted slope the height at x = 60 is 60 * 0.02 = 1.2 m. Tasks about a state
        // are checked by its bits instead.
        if (task.TerrainState == TerrainDataState.NONE) Assert.Equal(Wanted(task, texel), HeightAt(texel), 0.05f);
        else Assert.NotEqual(TerrainDataState.NONE, Ground.GetTopStateAtTextureIndex(60, 60) & task.TerrainState);
        if (task is KrConditionUnloadBulk) Assert.Equal(GRAVEL, Ground.groundType);
        // A finished task must leave no marked texels behind on the ground.
        Assert.Empty(Ground.ConditionIndices);
    }
}
