using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

/// <summary>Gives a main body its tracks and the levers that drive them.</summary>
internal static class TrackDrives
{
    /// <summary>Four wheels a side carry the whole machine, on the model's tracks.</summary>
    /// <param name="contact">How much of the way from the middle to the idler lies on the ground.</param>
    /// <param name="inwards">
    /// Metres from the middle of the shoes to where the wheels stand. Wide machines reach over the sides of a low loader, which carries the
    /// inner half of their tracks.
    /// </param>
    public static KrTrackController AddTracks(this Rigging rig, SceneObject main, float contact, float inwards = 0)
    {
        Vector3 idler = main.Transform.ToLocalPoint(rig["TrackRightIdler"].Transform.Position);
        idler.X -= inwards * rig.Size;
        float tonnes = rig.Tonnes, radius = idler.Y, reach = idler.Z * contact;
        KrAxle[] pairs = new KrAxle[4];
        for (int i = 0; i < 4; i++)
        {
            Vector3 place = idler with { Z = reach * (1 - i * 2 / 3f) };
            pairs[i] = KrAxle.Create(main, place, radius, tonnes * 9.81f / 8, sag: 0.03f, travel: 0.1f);
        }
        main.Add<KrTrackInput>(input =>
        {
            input.machineState = KrMachineState.Drive;
            input.componentOrder = 20;
        });
        KrTrackController controller = main.Add<KrTrackController>(c =>
        {
            c.machineState = KrMachineState.Drive;
            c.componentOrder = 0;
            c.LeftTrack0 = pairs[0].left;
            c.LeftTrack1 = pairs[1].left;
            c.LeftTrack2 = pairs[2].left;
            c.LeftTrack3 = pairs[3].left;
            c.RightTrack0 = pairs[0].right;
            c.RightTrack1 = pairs[1].right;
            c.RightTrack2 = pairs[2].right;
            c.RightTrack3 = pairs[3].right;
            // Strong enough for a slope of 30 degrees, and brakes that hold there.
            c.hydraulicConvertFactor = tonnes * 0.6f * 9810 * radius / 2 / c.peakTorque * 1.3f;
            c.wheelBrakeTorque = tonnes * 9810 / 8 * radius * 0.6f;
            c.maxAngularVelocitySqrMag = 0.3f;
            c.soundIdleRpm = 700;
            c.peakRpm = 1800;
        });
        main.Add<RunningTracks>(belts =>
        {
            belts.machineState = KrMachineState.Drive;
            belts.componentOrder = 26;
            belts.Set(controller, main.GetAllInChildren<BeltRun>(includeInactive: true));
        });
        return controller;
    }
}
