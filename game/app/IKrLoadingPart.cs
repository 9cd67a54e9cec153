using System.Collections;
using Kr.Persistence;

namespace Kr;

/// <summary>
/// A manager that takes part in loading a game: cargo, missions, the map and so on. The steps run in this order, each for all managers in
/// the order of their set-up before the next begins. What managers have kept in the saved game comes back to them after the first step; see
/// <see cref="IKrSavedSection"/>.
/// </summary>
public interface IKrLoadingPart
{
    /// <summary>The scene stands, and its objects can be collected.</summary>
    void OnSceneStands() { }

    /// <summary>Begins to load the ground around the player.</summary>
    void OnLoadGround() { }

    /// <summary>The player's machines stand.</summary>
    void OnLoadCargo() { }

    IEnumerator OnLoadMission()
    {
        yield break;
    }

    void OnLoadMap() { }

    /// <summary>Called in each frame in which the player waits for the ground, behind the loading screen.</summary>
    void OnAwaitGround() { }

    /// <summary>The player waits until the ground has come; a manager that has none to load is ready.</summary>
    bool IsGroundLoaded => true;

    /// <summary>Grows while ground comes.</summary>
    int GroundCount => 0;

    /// <summary>The last step before the player can drive. Reminders, traffic and weather begin here.</summary>
    void OnBegin() { }
}
