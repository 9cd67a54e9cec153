/*
 * Maps a road tool's current mode to the menu functions that switch it on and off, as
 * RingMenu.Choose takes them; modes other than Sand and Compacted count as paving.
 */
using Kr.MachineSystem;
using Kr.Roads;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Journeys;

/// <summary>Where planer, paver and roller are switched on and off in the machine's menu.</summary>
internal static class RoadTools
{
    public static Function StartEntry(this KrRoadPaveComponent tool) => tool.currentMode switch
    {
        KrRoadVertexState.Sand => Function.Machine_ActivateMilling,
        KrRoadVertexState.Compacted => Function.Machine_ActivateAshpaltCompacting,
        _ => Function.Machine_ActivatePaving,
    };

    /// <summary>
    /// Keep its cases in line with StartEntry, or a tool would be started by one entry and stopped
    /// by another tool's.
    /// </summary>
    public static Function StopEntry(this KrRoadPaveComponent tool) => tool.currentMode switch
    {
        KrRoadVertexState.Sand => Function.Machine_DeactivateMilling,
        KrRoadVertexState.Compacted => Function.Machine_DeactivateAshpaltCompacting,
        _ => Function.Machine_DeactivatePaving,
    };
}
