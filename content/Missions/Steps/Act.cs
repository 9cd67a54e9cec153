using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Something that the mission does itself while the player looks on, such as a flight of the camera.</summary>
internal sealed class Act(string name, Func<SceneObject, KrMissionAction> add)
{
    /// <summary>The ground that it changes.</summary>
    public Patch[] Ground { get; init; } = [];

    public static Act Of<T>(string name, Action<T> set, params Patch[] ground) where T : KrMissionAction, new() =>
        new(name, place => place.Add(set)) { Ground = ground };

    public KrMissionAction Build(SceneObject parent, KrMissionMetaData site)
    {
        KrMissionAction action = add(new SceneObject(name, parent));
        if (Ground.Length > 0) action.SetTerrainFractions(Patch.InCells(site, Ground));
        return action;
    }
}
