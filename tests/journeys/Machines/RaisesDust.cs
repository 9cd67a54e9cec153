/*
 * Sets a dump truck down 94 m east of the yard's middle, drives it west, and takes one picture on
 * the way, a later one at the court, and a last one while it brakes.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>A dump truck crosses the yard's field and leaves dust, tracks, and dirt on the court.</summary>
public sealed class RaisesDust : Journey
{
    private KrMachine truck = null!;

    protected override void Play()
    {
        TakeTheSeat();
        KrQualitySettings.FogMultiplier = 1;
        truck = Scenes.FindAll<KrMachine>().First(static m => m.data.machineID == KrMachine.MachineID.Velk_A40_ArticulatedTruck);
        KrMachineManager.Instance.SwitchMachineInstant(truck);
        truck.SetObject(Yard.Middle + new Vector3(94, 0.1f, 12), Turn.Euler(0, -90, 0), SetObjectParams.None, ResetObjectType.SetPosition);
        Until(() => truck.IsStarted, "the truck runs");
        Pass(1);
        // W stays down until Release, so the truck is under power while both pictures are taken.
        Press(KeyCode.W);
        Pass(3.5f);
        PictureOf(truck, "field", new(7, 3, -11), new(0, 1.5f, 0));
        Pass(5);
        PictureOf(truck, "court", new(5, 4, -14), new(0, 0, -2));
        Release(KeyCode.W);
        Press(KeyCode.Space);
        Pass(1);
        PictureOf(truck, "brakes", new(6, 4, -12), new(0, 0, -3));
    }
}
