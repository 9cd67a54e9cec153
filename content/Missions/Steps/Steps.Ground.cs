using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

// Steps that are done with earth.
internal static partial class Steps
{
    /// <summary>The share with which the work counts as done.</summary>
    private const float DONE = 0.8f, FILLED = 0.6f;

    /// <summary>Dig the ground away down to a height.</summary>
    public static Step Dig(Patch hole, float minutes = 4, float done = DONE) =>
        Ground<KrConditionDigging>("Dig", hole, minutes, done);

    /// <summary>Bring material and fill the ground up to a height.</summary>
    /// <param name="price">What the player pays for the material.</param>
    public static Step Fill(Patch hole, GroundType material, float minutes, int price) =>
        Ground<KrConditionUnloadBulk>("Fill", hole, minutes, FILLED, price, condition =>
        {
            condition.targetGroundType = material;
            condition.useCustomSourceLocation = true;
        });

    private static Step Ground<T>(
        string name, Patch patch, float minutes, float share, int materials = 0, Action<T>? set = null)
        where T : KrConditionTerrainBase, new() =>
        Step.Of<T>(name, minutes, condition =>
        {
            condition.minProgress = share;
            condition.markerPoints = patch.Marks;
            condition.showPosts = false;
            set?.Invoke(condition);
        }, materials, patch);
}
