using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Trucks with a bed that tips to the rear: a <see cref="TippingBody"/> whose sides stay up, or a <see cref="TubBody"/>. Parts: Chassis >
/// RearGuard (swings about z), and those of the body.
/// </summary>
internal abstract class Tipper : WorkTruck
{
    private const float TippingAngle = 46;

    /// <summary>Degrees by which the guard folds away below the frame, and the share of the bed's way that this takes.</summary>
    private const float GuardAngle = 80, GuardFolds = 0.15f;

    /// <summary>Cubic metres of loose material.</summary>
    protected abstract float Volume { get; }

    /// <summary>A bar that keeps cars from driving below the truck. It would be in the way of the load, and of a paver.</summary>
    protected sealed override void AddTail(Model model, Part chassis)
    {
        const double Low = -0.28;
        Form f = model.Add("RearGuard", chassis, (Design.FrameEnd + 0.16, 0.74, 0)).Form;
        f.Use(ChassisGrey).BothSides(() => f.Box((-0.025, Low, 0.47), (0.025, 0.03, 0.53), 0.008))
            .Box((-0.03, Low - 0.05, -1.10), (0.03, Low + 0.06, 1.10), 0.01);
        f.Use(DrovikRed).BothSides(() => f.Box((-0.034, Low - 0.03, 0.62), (-0.03, Low + 0.04, 1.06), 0));
    }

    protected override void RigBody(Rigging rig)
    {
        rig.AddBody("Bed", KrLayer.M_Comp, 1.6f);
        foreach (string side in new[] { "BedSideLeft", "BedSideRight" })
            if (rig.Model.Find(side)) rig.AddColliders(rig[side], KrLayer.M_Comp);
        KrMovementComponent bed = rig.Tips("Bed", 40, 0, TippingAngle, part =>
        {
            part.LiftAtRear();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.2f;
        });
        rig.Carries("Bed", 41, Volume);
        rig.HangTailgate(bed, TippingAngle);
        if (rig.Model.Find("ScissorsLower")) rig.JoinScissors(bed);
        HangGuard(rig);
    }

    protected static void HangGuard(Rigging rig)
    {
        KrMovementComponent bed = rig["Bed"].Get<KrMovementComponent>()!;
        rig.AddBody("RearGuard", KrLayer.M_CompIgnore, 0.03f).InertiaTensor = new Vector3(0.02f);
        SceneObject guard = rig["RearGuard"];
        guard.Add<HingeJoint>(hinge =>
        {
            hinge.ConnectedBody = rig["Chassis"].Get<Body>();
            hinge.Axis = Vector3.UnitX;
            hinge.UseLimits = true;
            hinge.Limits = new(-GuardAngle, 0);
            hinge.UseSpring = true;
            hinge.Spring = new(5, 0.5f, 0);
        });
        guard.Add<KrHingeRotatorComponent>(folds =>
        {
            folds.machineState = KrMachineState.Drive;
            folds.componentOrder = bed.componentOrder + 3;
            folds.componentUID = 49;
            folds.targetComp = bed;
            folds.curve = Curve.Lines((0, 1), (0.03f, 1), (GuardFolds, 0));
        });
    }
}
