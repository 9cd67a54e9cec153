namespace Kr;

/// <summary>Hosts routines of objects that are no components. They run to their end whatever scenes are loaded meanwhile.</summary>
public sealed class KrRoutineRunner : KrBehaviour
{
    /// <summary>Makes a new host at each read, which stays until the program ends: keep it, never read this in a loop.</summary>
    public static KrRoutineRunner Instance => new SceneObject(nameof(KrRoutineRunner)) { KeepAcrossScenes = true }.Add<KrRoutineRunner>();
}
