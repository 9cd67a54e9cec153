namespace Kr.Content.Machines;

/// <summary>Puts the hands of the player's driver on what he works with.</summary>
internal static class DriversArms
{
    /// <summary>The right shoulder, from the eyes.</summary>
    private static readonly Vector3 shoulder = new(0.22f, -0.37f, -0.03f);

    /// <summary>The middle of a lever's head, of a travel lever's crossbar and of the one on a steering wheel.</summary>
    private static readonly Vector3 onJoystick = new(0, 0.222f, 0.012f), onTravelHandle = new(0, 0.232f, 0.016f),
        onWheelKnob = new(-0.144f, 0.049f, 0.094f);

    /// <summary>
    /// Where the right thumb points to. On a lever beside the seat, the palm is turned away from the driver: he sees the back of his hand.
    /// </summary>
    private static readonly Vector3 thumbOnLever = Vector3.Normalize(new(-0.94f, -0.33f, 0));

    /// <summary>One of the rods for a grader's blade, from the floor below the hips.</summary>
    private static readonly Vector3 onBladeLever = new(0.232f, 0.885f, 0.525f);

    /// <param name="levers">What the left and the right hand hold besides the wheel.</param>
    public static void Add(SceneObject root, CockpitStyle style, Vector3 eyes, Vector3 floor, SceneObject?[] levers, SceneObject? wheel)
    {
        AddLeft(root, style, eyes, levers[0], wheel);
        AddRight(root, style, eyes, floor, levers[1], wheel);
    }

    private static void AddLeft(SceneObject root, CockpitStyle style, Vector3 eyes, SceneObject? lever, SceneObject? wheel)
    {
        DriversArm? atWork = null, atWheel = null;
        if (lever) OnLever(atWork = AddArm(root, eyes, isLeft: true), lever!);
        if (wheel) atWheel = OnWheel(root, style, eyes, isLeft: true, wheel!);
        if (atWork && atWheel) root.Add<TakesTheWheel>(hand =>
        {
            hand.atWork = atWork!.Object;
            hand.atWheel = atWheel!.Object;
        });
    }

    private static void AddRight(SceneObject root, CockpitStyle style, Vector3 eyes, Vector3 floor, SceneObject? lever, SceneObject? wheel)
    {
        if (lever && style.RightLever != "TravelHandle") OnLever(AddArm(root, eyes, isLeft: false), lever!);
        else if (lever) OnKnob(AddArm(root, eyes, isLeft: false), lever!, onTravelHandle, FromAbove(side: 1));
        else if (style.Consoles == "BladeLevers")
            OnKnob(AddArm(root, eyes, isLeft: false), root, floor + onBladeLever, FromAbove(side: 1));
        else if (wheel) OnWheel(root, style, eyes, isLeft: false, wheel!);
    }

    /// <summary>The bare wheels of building machines have a knob for the left hand.</summary>
    private static DriversArm OnWheel(SceneObject root, CockpitStyle style, Vector3 eyes, bool isLeft, SceneObject wheel)
    {
        bool hasKnob = style.Wheel == "MachineWheel";
        DriversArm arm;
        if (hasKnob)
        {
            arm = AddArm(root, eyes, isLeft);
            OnKnob(arm, wheel, onWheelKnob, wheel.Transform.LocalRotation * Turn.Look(Vector3.UnitZ, -arm.side * Vector3.UnitX));
        }
        else OnRim(arm = AddArm(root, eyes, isLeft, onRim: true), wheel, style.WheelSize);
        return arm;
    }

    private static DriversArm AddArm(SceneObject root, Vector3 eyes, bool isLeft, bool onRim = false)
    {
        float side = isLeft ? -1 : 1;
        var (hand, wrist) = onRim ? ("HandOnRim", Hands.WristAtRim) : ("HandOnKnob", Hands.WristAtKnob);
        var holder = new SceneObject("Arm", root);
        Transform Part(string model) => Models.Create(model, holder)!.Transform;
        return holder.Add<DriversArm>(arm =>
        {
            arm.hand = Part(hand + (isLeft ? "Left" : "Right"));
            arm.sleeve = Part("Sleeve");
            arm.upperSleeve = Part("UpperSleeve");
            arm.side = side;
            arm.wrist = wrist with { X = side * wrist.X };
            arm.shoulder = eyes + shoulder with { X = side * shoulder.X };
        });
    }

    private static void OnLever(DriversArm arm, SceneObject lever)
    {
        const float LeansWithGrip = 6, Inwards = 16;
        arm.grip = Grip(lever, onJoystick, Turn.Euler(LeansWithGrip, -arm.side * Inwards, 0) * FromAbove(arm.side));
    }

    private static Quaternion FromAbove(float side) => Turn.Look(Vector3.UnitZ, thumbOnLever with { X = side * thumbOnLever.X });

    private static void OnKnob(DriversArm arm, SceneObject holder, Vector3 at, Quaternion turned)
    {
        arm.grip = Grip(holder, at, Quaternion.Identity);
        arm.isOnKnob = true;
        arm.hand.LocalRotation = turned;
    }

    /// <summary>The wrist lies nearer to the driver than the rim, and the knuckles beyond it, where he sees all four.</summary>
    private static void OnRim(DriversArm arm, SceneObject wheel, float size)
    {
        const float Outwards = 50;
        Quaternion round = wheel.Transform.LocalRotation * Turn.Euler(0, arm.side * RimHold.Usual, 0);
        Vector3 knuckles = Vector3.Transform(Vector3.UnitZ, Quaternion.Inverse(round)) with { X = 0 };
        Quaternion inHand = Turn.Look(knuckles, -arm.side * Vector3.UnitX) * Turn.Euler(0, arm.side * Outwards, 0);
        arm.grip = Grip(wheel.Parent!, Vector3.Zero, Quaternion.Identity);
        arm.rim = new RimHold(wheel.Get<KrMachineInteriorSteeringWheel>()!, arm.side < 0, (float)Grips.LorryWheelSize * size, inHand);
    }

    private static Transform Grip(SceneObject holder, Vector3 at, Quaternion turned)
    {
        var grip = new SceneObject("Grip", holder);
        grip.Transform.SetLocalPose(at, turned);
        return grip.Transform;
    }
}
