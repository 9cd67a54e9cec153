/*
 * Builds the scene object of the semitrailer in one pass of Build. Chassis and bed become two
 * bodies, the bed gets its tipping movement and its load, and the gate, wheels and kingpin follow
 * before Finish closes the rig. The order matters where a later step takes an earlier result: the
 * gate needs the movement that Tips returns.
 */
using Kr.Engine;
using Kr.MachineSystem;
using static Kr.Content.Machines.Rigging;

namespace Kr.Content.Machines;

/// <summary>A tipping semitrailer of 26 cubic metres. Its kingpin is the origin.</summary>
internal static class SundrelH44Semitrailer
{
    private const float TippingAngle = 45; // as far as the ram's stages reach

    private const float Radius = 1.13f;

    /// <summary>
    /// The floor is the lower arc of a circle: 0.06 high at x = 0 and 0.06 + 1.13 = 1.19 at either
    /// edge. From and To must stay within Radius, as beyond it the root is of a negative number and
    /// gives NaN.
    /// </summary>
    private static readonly Beds.Shape pipe = new()
    {
        Volume = 26,
        From = new(-Radius, 0, -0.15f),
        To = new(Radius, 0, 8.28f),
        Floor = static (x, _) => 0.06f + Radius - MathF.Sqrt(Radius * Radius - x * x),
        Rear = 1.3f, Front = 1.5f, Sides = 1.4f, Middle = 1.75f,
        Edge = new(0, 0.2f, -0.35f),
        EdgeWidth = 1.4f,
    };

    public static SceneObject Build()
    {
        var rig = new Rigging(KrMachine.MachineID.Sundrel_H44_Semitrailer_Halfpipe);
        SceneObject chassis = rig["Chassis"];
        Body body = rig.AddBody(chassis, KrLayer.M_Body, 3.6f, Box(0.6f, 1.24f, -2.5f, 1.28f, 1.2f), Box(1.2f, 0.55f, -7.75f, 1.15f, -2.6f));
        body.CenterOfMass = new(0, 0.9f, -4);
        rig.AddBody(rig["Body"], KrLayer.M_Comp, 2.6f, Box(0.7f, -0.04f, 0.1f, 0.08f, 8.2f), Box(-1.2f, 0.6f, 0, -1.1f, 1.55f, 8.3f), Box(1.1f, 0.6f, 0, 1.2f, 1.55f, 8.3f),
            Box(1.1f, 0.1f, 8.2f, 1.55f, 8.3f));
        KrMovementComponent bed = rig.Tips("Body", 10, 0, TippingAngle, part =>
        {
            part.LiftWhileDriving();
            (part.machineState, part.couplingState, part.maxSpeed) = (KrMachineState.Drive, KrCouplingState.Passive, 0.12f);
        });
        rig.Carries("Body", 11, pipe);
        // The gate swings on its upper pins and goes on hanging straight down.
        rig["Tailgate"].Add<KrAlignRotationComponent>(gate =>
            (gate.machineState, gate.componentOrder, gate.movementComponent, gate.state1) = (KrMachineState.Drive, 40, bed, TippingAngle));
        chassis.AddTowedWheels(rig.AddAxle(chassis, "Wheel*1", 28, antiRoll: 400), rig.AddAxle(chassis, "Wheel*2", 28, antiRoll: 400), rig.AddAxle(chassis, "Wheel*3", 28, antiRoll: 400));
        rig.AddKingpin(chassis);
        return rig.Finish<KrTrailer>(KrMachineDriveType.Wheel, chassis);
    }
}
