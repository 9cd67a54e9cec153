using Kr;
using Kr.Engine;

namespace Game.Tests;

/// <summary>Managers that hold their values and answer, but are never set up and have no frames.</summary>
internal static class IdleManager
{
    public static T Add<T>(Action<T>? set = null) where T : KrManagerBase, new()
    {
        var place = new SceneObject(typeof(T).Name) { KeepAcrossScenes = true };
        place.SetActive(false);
        return place.Add(set ?? (static _ => { }));
    }

    /// <summary>Lets the game set it up with the next frames.</summary>
    public static void Wake(this KrManagerBase manager) => manager.Object.SetActive(true);
}
