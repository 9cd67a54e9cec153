/*
 * Assembles a working bulldozer with its boxes, masses and reach written out as numbers. Build
 * goes from the chassis and tracks to the push arms, the blade and the ripper, then adds the views
 * and finishes the rig. Bodies come before the components that move them, and AddBlade and
 * AddRipper come after those components because they take them as arguments. Here z runs forwards
 * and x across.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.Content.Machines.Rigging;

namespace Kr.Content.Machines;

/// <summary>A bulldozer of 39 tonnes with a blade 4 metres wide and a ripper behind.</summary>
internal static class OstrinZ80Dozer
{
    /// <summary>Degrees of the push arms. At the lowest the edge cuts a hand's breadth deep; carried, it clears a kerb.</summary>
    private const float LowestBlade = -3.2f, CarriedBlade = 7, HighestBlade = 15;

    public static SceneObject Build()
    {
        var rig = new Rigging(KrMachine.MachineID.Ostrin_Z80_Dozer);
        SceneObject chassis = rig["Chassis"];
        // The four bodies weigh 30.5 + 2.6 + 4 + 1.9 = 39 tonnes together; what one gains another
        // should lose. The centre of mass is set by hand, low and slightly to the rear.
        rig.AddBody(chassis, KrLayer.M_Body, 30.5f, Box(-1.34f, 0.3f, -1.9f, -0.74f, 1.2f, 1.9f), Box(0.74f, 0.3f, -1.9f, 1.34f, 1.2f, 1.9f),
            Box(0.7f, 0.6f, -2.1f, 2, 2.1f), Box(0.9f, 2, -1.3f, 3.4f, 0.2f)).CenterOfMass = new(0, 0.95f, -0.3f);
        KrTrackController tracks = chassis.AddTracks(39, 1.04f, 0.61f, 1.5f);
        (tracks.normalSpeed, tracks.counterForceBrakeFactor) = (9, 0.65f);

        rig.AddBody(rig["PushArms"], KrLayer.GroundManipulator, 2.6f, Box(-1.6f, -0.25f, 0, -1.4f, 0.12f, 2.9f), Box(1.4f, -0.25f, 0, 1.6f, 0.12f, 2.9f));
        // The initial state is a share of the way from lowest to highest, not an angle: (7 + 3.2)
        // / (15 + 3.2) is about 0.56, which starts the blade in its carried position.
        KrMovementComponent lift = rig.Tips("PushArms", 10, LowestBlade, HighestBlade, part =>
        {
            part.LiftWhileDriving();
            part.iconType = KrUIVirtualInput.IconType.Blade_Up_Down;
            (part.machineState, part.maxSpeed, part.speedIncrease, part.ignoreRetractionState) = (KrMachineState.Drive, 0.16f, 0.5f, true);
            (part.setInitialState, part.initialState) = (true, (CarriedBlade - LowestBlade) / (HighestBlade - LowestBlade));
        });
        rig.AddBody(rig["Blade"], KrLayer.GroundManipulator, 4, Box(1.98f, -0.4f, 0.05f, 1.25f, 0.35f));
        KrMovementComponent tilt = rig.Rolls("Blade", 20, 8, part =>
        {
            part.Bucket();
            part.iconType = KrUIVirtualInput.IconType.Joint_Rotate_Left_Right;
            (part.machineState, part.maxSpeed, part.speedIncrease, part.ignoreRetractionState) = (KrMachineState.Drive, 0.08f, 0.3f, true);
        });
        // The edge is given from the blade's own origin, and half its width is 1.96, so it cuts
        // 3.92 metres.
        rig["Blade"].AddBlade(lift, tilt, edge: new(0, -0.4f, 0.4f), halfWidth: 1.96f);

        // The tooth belongs to the arm's body. Lifting the arm's front lowers it.
        rig.AddBody(rig["RipperArm"], KrLayer.M_CompIgnore, 1.9f, Box(0.58f, -0.1f, -1.1f, 0.2f, 0));
        rig.AddBoxes(rig["Ripper"], KrLayer.GroundManipulator, Box(1.05f, -0.12f, -0.1f, 0.3f, 0.34f), Box(0.06f, -0.6f, -0.5f, 0.6f, -0.2f));
        // An initial state of 0 is the -32 degree end. As lifting the arm's front lowers the
        // tooth, the machine starts with the tooth raised.
        KrMovementComponent arm = rig.Tips("RipperArm", 30, -32, 22, part =>
        {
            part.Ripper();
            (part.machineState, part.maxSpeed, part.ignoreRetractionState) = (KrMachineState.Drive, 0.3f, true);
            (part.setInitialState, part.initialState) = (true, 0);
        });
        // The tip counts from the arm's pin, since the arm is what carries it.
        arm.AddRipper(tip: new(0, -0.62f, -1.09f));
        chassis.LookAtTool(new(-2.6f, 3.6f, -0.6f), new(0.3f, 0, 3.4f));
        rig.AddViews(chassis, new(0, 1.1f, 0.3f), 9);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Track, chassis);
    }
}
