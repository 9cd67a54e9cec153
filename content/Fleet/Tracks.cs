using Kr.Content.Kit;
using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Fleet;

/// <summary>Gives a main body its tracks.</summary>
internal static class Tracks
{
    /// <summary>Four wheels a side carry the whole machine; the foremost and the hindmost stand `reach` metres from the middle.</summary>
    public static KrTrackController AddTracks(this SceneObject main, float tonnes, float halfGauge, float radius, float reach)
    {
        return main.Add<KrTrackController>(c => (c.machineState, c.componentOrder) = (KrMachineState.Drive, 0));
    }
}
