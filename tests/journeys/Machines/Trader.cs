/*
 * Registers a vehicle trader centred 45 units along the world's Z axis from the current machine,
 * so there must be one when it is called.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>The test track has no traders: one opens beside the player's machine.</summary>
internal static class Trader
{
    public static KrLocation Open()
    {
        Vector3 place = KrMachineManager.CurrentMachine!.GetPosition() + new Vector3(0, 0, 45);
        // The five jump points get X offsets of -22, -11, 0, 11 and 22, inside the 30 either way
        // of the bounds.
        return KrLocationManager.RegisterLocation(new KrLocation
        {
            uid = "VehicleTraderEVO1", type = KrLocationType.VehicleTrader, center = place, checkRadius = 60, evoStage = KrEVOStage.EVO1,
            bounds = [place + new Vector3(-30, 0, -20), place + new Vector3(-30, 0, 20), place + new Vector3(30, 0, 20),
                place + new Vector3(30, 0, -20)],
            jumpPoints = [.. Enumerable.Range(0, 5).Select(i => new KrPoint(place + new Vector3(i * 11 - 22, 0, 0), Quaternion.Identity))],
        })!;
    }
}
