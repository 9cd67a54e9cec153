using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.MachineSystem.KrMachineCategoryRank;

namespace Kr.Content.Missions;

// Steps that are done with earth.
internal static partial class Steps
{
    /// <summary>The share with which the work counts as done.</summary>
    private const float DONE = 0.8f, FILLED = 0.6f;

    /// <summary>How much more has to be brought than a hole holds: a part of each load slides beside it.</summary>
    private const float WITH_LOSS = 4 / 3f;

    /// <summary>Cubic metres that a new company's smallest truck takes. A chute is too quick for less.</summary>
    private const float LEAST_LOAD = 4;

    /// <summary>How deep one may dig where only the state of the ground counts.</summary>
    private const float LOWEST = -2;

    /// <summary>Dig the ground away down to a height.</summary>
    public static Step Dig(Patch hole, float minutes = 4, float done = DONE, KrMachineCategoryRank rank = Rank1) =>
        Ground<KrConditionDigging>("Dig", hole, minutes, done, set: task => task.rank = rank).Opens(LastBit());

    /// <summary>Take a heap away, with whatever does it: many are pushed aside.</summary>
    public static Step Clear(Patch heap, float minutes = 4, float done = DONE, KrMachineCategoryRank rank = Rank1) =>
        Ground<KrConditionDigging>("Clear", heap, minutes, done, set: task =>
        {
            task.rank = rank;
            task.metaData.useCustomDescription = true;
            task.metaData.customDescriptionID = KrText.Clearing_description;
        }).Opens(LastBit());

    /// <summary>Bring material and fill the ground up.</summary>
    /// <param name="hole">As it lies before.</param>
    /// <param name="upTo">Metres above the level of the site.</param>
    /// <param name="plant">Where the material is to be had.</param>
    public static Step Fill(Patch hole, GroundType material, float minutes, string plant = "GravelPlantEVO1", float upTo = 0)
    {
        float volume = MathF.Max(LEAST_LOAD, hole.VolumeUpTo(upTo) * WITH_LOSS);
        Materials bought = Materials.Of(KrTerrainManager.staticToCargoTypeMapping[material], volume);
        return Ground<KrConditionUnloadBulk>("Fill", hole with { Height = upTo }, minutes, FILLED, bought, condition =>
        {
            condition.targetGroundType = material;
            condition.useCustomSourceLocation = true;
            condition.sourceLocationID = plant;
        }).Opens(Act.Of<KrActionRakeIn>("Rake in", static _ => { }));
    }

    /// <summary>Push the ground from where there is too much of it to where it lacks.</summary>
    public static Step Level(Patch area, float minutes = 4, float done = DONE, KrMachineCategoryRank rank = Rank1) =>
        Ground<KrConditionFlatten>("Level", area, minutes, done, set: task => task.rank = rank).Opens(LastBit());

    /// <summary>Give the ground a shape of its own, such as a bank or a ramp.</summary>
    public static Step Sculpt(Patch shape, float minutes = 6, float done = DONE, KrMachineCategoryRank rank = Rank1) =>
        Ground<KrConditionTerrainSculpting>("Sculpt", shape, minutes, done, set: task => task.rank = rank);

    /// <summary>Roll the ground until it is firm.</summary>
    public static Step Roll(Patch area, float minutes = 3, float done = DONE, KrMachineCategoryRank rank = Rank1) =>
        Ground<KrConditionCompacting>("Roll", area with { Height = LOWEST }, minutes, done, set: task => task.rank = rank);

    /// <summary>Tear firm ground up.</summary>
    public static Step Rip(Patch area, float minutes = 3, float done = DONE, KrMachineCategoryRank rank = Rank1) =>
        Ground<KrConditionRipping>("Rip", area with { Height = LOWEST }, minutes, done, set: task => task.rank = rank);

    private static Act LastBit() => Act.Of<KrActionLastBit>("Last bit", static _ => { });

    private static Step Ground<T>(
        string name, Patch patch, float minutes, float share, Materials? materials = null, Action<T>? set = null)
        where T : KrConditionTerrainBase, new() =>
        Step.Of<T>(name, minutes, condition =>
        {
            condition.minProgress = share;
            condition.markerPoints = patch.Marks;
            condition.showPosts = false;
            set?.Invoke(condition);
        }, materials, patch);
}
