using Kr.Engine;
using Kr.MachineSystem;
using static Kr.Content.Machines.Rigging;

namespace Kr.Content.Machines;

/// <summary>A low loader for machines of up to 40 tonnes. Its kingpin is the origin; its two ramps fold down behind it.</summary>
internal static class KrLowLoader
{
    public static SceneObject Build()
    {
        var rig = new Rigging(KrMachine.MachineID.KR_SemiTrailer_LowLoader);
        SceneObject chassis = rig["Chassis"];
        Body body = rig.AddBody(chassis, KrLayer.M_Body, 11, Box(1.2f, 1.26f, -2.3f, 1.48f, 0.9f), Box(0.6f, 0.55f, -3.4f, 1.2f, -2.5f), Box(1.37f, 0.5f, -12.04f, 0.88f, -3.4f));
        body.CenterOfMass = new(0, 0.8f, -7);
        foreach (var (side, uid) in new[] { ("Left", 10u), ("Right", 11u) })
        {
            rig.AddBody(rig["Ramp" + side], KrLayer.M_Comp, 0.5f, Box(0.4f, -0.06f, -2.55f, 0.06f, -0.05f));
            rig.Tips("Ramp" + side, uid, -82, 19, part =>
            {
                part.LiftWhileDriving();
                (part.machineState, part.couplingState, part.maxSpeed) = (KrMachineState.Drive, KrCouplingState.Passive, 0.3f);
            });
        }
        chassis.AddTowedWheels(rig.AddAxle(chassis, "Wheel*1", 50, 0.06f, 400), rig.AddAxle(chassis, "Wheel*2", 50, 0.06f, 400), rig.AddAxle(chassis, "Wheel*3", 50, 0.06f, 400));
        rig.AddKingpin(chassis);
        return rig.Finish<KrTrailer>(KrMachineDriveType.Wheel, chassis);
    }
}
