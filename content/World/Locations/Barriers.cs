using System.Numerics;
using Kr.Content.World.Traffic;
using Kr.Engine;
using Kr.Localization;

namespace Kr.Content.World;

/// <summary>
/// What closes the roads between the stages: a road block, an unseen wall from water to water, and a word for those who come to it.
/// </summary>
internal static class Barriers
{
    /// <summary>Metres before and behind the road block within which a driver is told why the road is closed.</summary>
    private const float Reach = 14;

    public static void Register()
    {
        foreach (Closure closure in Plan.Barriers) Resources.Register(closure.Id, () => Build(closure));
    }

    private static SceneObject Build(Closure closure)
    {
        SceneObject root = WorldPlaces.Close(closure);
        var (road, foot) = Layout.Shared.Network.Nearest(new(closure.X, closure.Z));
        root.Add<BlockedRoad>(block => block.Area = Oblong.Round(road.Line.At(foot.Along), Reach));
        var notice = new SceneObject("Notice", root);
        notice.Transform.SetPose(road.PlaceAt(foot.Along), Turn.Look(road.Line.Ahead(foot.Along).At(0)));
        notice.Add<BoxCollider>(static box =>
        {
            box.IsTrigger = true;
            box.Size = new Vector3(16, 6, 2 * Reach);
            box.Center = new Vector3(0, 3, 0);
        });
        notice.Add<ClosedRoad>(told =>
            told.Reason = closure.Id == Plan.Barriers[0].Id ? KrText.barrier_landslide : KrText.barrier_causeway);
        return root;
    }
}
