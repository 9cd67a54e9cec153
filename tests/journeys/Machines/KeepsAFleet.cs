/*
 * Builds a world with one home base, lets the fleet manager spawn the starting machines there, and
 * checks their number and place. Begin selects a profile slot before it builds the managers, and
 * sets the location before Play waits for them to be ready. Play then registers a lone coupling as
 * a free trailer and takes a picture of its mark.
 */
using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>A new company finds its machines at home, and free trailers are marked.</summary>
public sealed class KeepsAFleet : Journey
{
    private const float Ground = 10;

    private OpenGround ground = null!;

    protected override void Begin()
    {
        ground = new OpenGround(-2, 2, static (_, _) => Ground);
        KrProfileManager.Init();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        BuildManagers(typeof(KrLocationManager), typeof(KrEconomyManager));
        KrLocationManager.Instance.initLocations =
        [
            new()
            {
                // Play looks the base up by this uid. The nine jump points alternate around the
                // middle, 8 apart: i = 0, 1, 2, 3 give x = 0, -8, 8, -16, and the last is 32, well
                // inside the bounds of 45.
                uid = "HomebaseEVO1", type = KrLocationType.Homebase, center = new(0, Ground, 0), checkRadius = 60,
                bounds = [new(-45, 0, -45), new(-45, 0, 45), new(45, 0, 45), new(45, 0, -45)],
                jumpPoints = [.. Enumerable.Range(0, 9)
                    .Select(i => new KrPoint(new((i + 1) / 2 * (i % 2 == 0 ? 8 : -8), Ground, -10), Quaternion.Identity))],
            },
        ];
    }

    protected override void Play()
    {
        Until(() => KrManagerBase.AllManagersInitialized, "the managers are ready");
        KrMachineManager fleet = KrMachineManager.Instance;
        Routine start = fleet.StartRoutine(fleet.SpawnStartMachines());
        Until(() => start.IsDone, "the machines stand");
        Check(fleet.ActiveMachineData.Count == fleet.defaultMachineData.Length, "every machine came");
        Check(fleet.ActiveMachineData.TrueForAll(machine => machine.IsOnLocation("HomebaseEVO1")), "they stand at home");

        KrMachineManager.CurrentMachine!.ActivateMachine();
        var trailer = new SceneObject("trailer");
        trailer.Transform.Position = new(5, Ground + 1, 4);
        // A bare object with a passive coupling stands in for a whole trailer, so it has to be
        // registered by hand.
        fleet.RegisterPassiveCoupling(trailer.Add<KrMachineCouplingPassive>());
        KrMachineManager.DrawPassivCouplings = true;
        Pass(2);
        ground.Look(new(14, Ground + 5, 13), new(1, Ground + 1.5f, -2));
        Picture("home");
    }
}
