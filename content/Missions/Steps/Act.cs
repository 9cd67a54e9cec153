using Kr.Engine;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Something that the mission does itself while the player looks on, such as a flight of the camera.</summary>
internal sealed class Act(string name, Func<SceneObject, KrMissionAction> add)
{
    public static Act Of<T>(string name, Action<T> set) where T : KrMissionAction, new() => new(name, place => place.Add(set));

    public KrMissionAction Build(SceneObject parent) => add(new SceneObject(name, parent));
}
