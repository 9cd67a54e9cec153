using Kr.Content.World.Traffic;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.World;

/// <summary>
/// What closes the roads between the stages: a road block, an unseen wall from water to water, and a word for those who come to it.
/// </summary>
internal static class Barriers
{
    /// <summary>Metres before and behind the closed stretch within which a driver is told why the road is closed.</summary>
    private const float Reach = 14;

    /// <summary>Metres from a road block to the far end of the works beside it.</summary>
    private const float LongestWorks = 150;

    public static void Register()
    {
        foreach (Closure closure in Plan.Barriers) Resources.Register(closure.Id, () => Build(closure));
    }

    private static SceneObject Build(Closure closure)
    {
        SceneObject root = WorldPlaces.Close(closure);
        var (road, foot) = Layout.Shared.Network.Nearest(new(closure.X, closure.Z));
        root.Add<BlockedRoad>(block => block.Area = Oblong.Round(road.Line.At(foot.Along), Reach));
        var (from, to) = ClosedStretch(road, foot.Along);
        Vector3 start = road.PlaceAt(from - Reach);
        Vector3 end = road.PlaceAt(to + Reach);
        var notice = new SceneObject("Notice", root);
        notice.Transform.SetPose((start + end) / 2, Turn.Look(end - start));
        notice.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Size = new Vector3(16, 12, Vector3.Distance(start, end));
            box.Center = new Vector3(0, 3, 0);
        });
        notice.Add<ClosedRoad>(told =>
            told.Reason = closure.Id == Plan.Barriers[0].Id ? KrText.barrier_landslide : KrText.barrier_causeway);
        return root;
    }

    /// <summary>Metres along the road: the works that will open it stop a driver before he comes to the block.</summary>
    private static (float From, float To) ClosedStretch(Roadway road, float block)
    {
        float from = block, to = block;
        for (float along = block - LongestWorks; along <= block + LongestWorks; along++)
        {
            Vector2 place = road.Line.At(along);
            if (!Array.Exists(Plan.Sites, site => site.Type == KrBuildingType.Gatekeeper && site.Area.Contains(place))) continue;
            from = MathF.Min(from, along);
            to = MathF.Max(to, along);
        }
        return (from, to);
    }
}
