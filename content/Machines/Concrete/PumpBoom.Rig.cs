/*
 * Makes the built boom move and pour: legs, turret and arms get their movement, then hose, outlet
 * and cameras are tied to them. Rig finds parts and spots by the names that Build gave them, so a
 * renamed part has to change in both places. It works from the chassis outwards, because the
 * outlet checks the arms, the hose hangs from the last arm's body, and the views need outlet and
 * arms. PourView then switches between two of the cameras made in AddViews.
 */
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Machines;

// How the boom stands up, turns and lets the concrete fall out of its hose.
internal sealed partial record PumpBoom
{
    /// <summary>Degrees that the hose may swing to either side.</summary>
    private const float FreeAngle = 200;

    /// <summary>Metres from the pump within which boards are its own.</summary>
    private const float Nearby = 45;

    /// <summary>Degrees beside the boom at which one looks at the hose: the arms would hide it from straight behind.</summary>
    private const float PastBoom = 35;

    private const float BeamWay = 1.5f, JackWay = 0.55f, PumpingSpeed = 3;

    /// <summary>The first arm has to stand so far up before anything else may move.</summary>
    private const float ClearOfTheTruck = 0.35f;

    /// <param name="uid">The first of forty numbers for its parts.</param>
    public void Rig(Rigging rig, uint uid, KrConcreteGathererComponent drum)
    {
        // Numbers are handed out in blocks: legs from uid in steps of two, the turret at uid + 8,
        // arms from uid + 10, the hose at uid + 20, the outlet at uid + 21. PumpTruck passes 10,
        // so these blocks start at 10, 18, 20, 30 and 31, below its drum at 60 and flap at 61.
        Outriggers.StandTogether(AddLeg(rig, "FrontLeft", uid), AddLeg(rig, "FrontRight", uid + 2), AddLeg(rig, "RearLeft", uid + 4),
            AddLeg(rig, "RearRight", uid + 6));
        rig.AddSluggishBody("Turret", 0.3f, 30);
        KrMovementComponent turret = rig.Swings("Turret", uid + 8, part =>
        {
            part.Swing();
            part.maxSpeed = 0.3f;
            part.speedIncrease = 0.12f;
            part.retractionStateThreshold = 0.02f;
        });
        KrMovementComponent[] arms = [.. Arms.Select((_, i) => AddArm(rig, i, uid + 10))];
        // The slice leaves out the first arm, which must not wait for itself.
        arms[0].GoesFirst(ClearOfTheTruck, [turret, .. arms[1..]]);
        rig.AddFolding("Turret", [turret, .. arms], KrText.foldBoom);
        turret.Object.Add<KrBoomGuide>(guide =>
        {
            guide.machineState = KrMachineState.Function1;
            guide.componentOrder = 59;
            guide.parts = [turret, .. arms];
        });
        // Starts at 1 because a hose bridges two arms: joint 1 runs from PumpArm1 to arms[1],
        // which is PumpArm2. Build sets no spots for a joint 0.
        for (int i = 1; i < Arms.Length; i++) AddHydraulicHose(rig, i, arms[i]);
        KrConcretePouringComponent outlet = AddOutlet(rig, uid + 20, drum, arms);
        AddViews(rig, outlet, [.. arms[1..].Select(static arm => arm.Transform)]);
    }

    public KrTransformChain[] ReachOf(Rigging rig) => rig.Chain(["Turret", .. Arms.Select(static (_, i) => $"PumpArm{i + 1}")]);

    private static KrMovementComponent AddLeg(Rigging rig, string corner, uint uid) =>
        rig.AddOutrigger(("Outrigger" + corner, BeamWay, 0.1f), ("Jack" + corner, JackWay, 0.06f), uid);

    private KrMovementComponent AddArm(Rigging rig, int i, uint uid)
    {
        string name = $"PumpArm{i + 1}";
        // Both values fall with the index: four arms get 0.2, 0.16, 0.12, 0.08 and 24, 17, 10, 3.
        // A fifth would get -4 for the second value, so change these steps before adding one.
        rig.AddSluggishBody(name, 0.2f - 0.04f * i, 24 - 7 * i);
        // An arm that leans on a wall would stick to it, whatever way it is moved.
        foreach (BoxCollider box in rig[name].GetAll<BoxCollider>()) box.IsSmooth = true;
        // The first arm rests at 0 and rises to 86 degrees. The others rest folded at -179 and
        // open to 0, in line with the arm before, so their range has to begin at the angle that
        // Build gives them.
        return i == 0
            ? rig.Tips(name, uid, 0, 86, part =>
            {
                part.Boom();
                part.reachesBehind = true;
                part.maxSpeed = 0.12f;
                part.speedIncrease = 0.4f;
            })
            : rig.Tips(name, uid + (uint)i, (float)Folded, 0, part =>
            {
                SetStick(part, i);
                part.reachesBehind = true;
                part.maxSpeed = 0.24f;
                part.speedIncrease = 0.2f;
            });
    }

    private static void SetStick(KrMovementComponent part, int arm)
    {
        // Index 1 is the second arm, as the first has the boom control. From index 3 on the hoist
        // control is used, so a fifth arm would answer to the same input as the fourth.
        if (arm == 1) part.Stick();
        else if (arm == 2) part.Bucket();
        else part.Set(Controls.Hoist, Controls.Hoist, Kr.UI.KrUIVirtualInput.IconType.Joint_Rotate_Up_Down);
    }

    /// <summary>Oil runs through hoses over each joint.</summary>
    private static void AddHydraulicHose(Rigging rig, int joint, KrMovementComponent arm)
    {
        const float Slack = 0.5f;
        // One above the arm's own order, so that the hose is laid after its arm has moved.
        rig[$"PumpArm{joint}"].AddHose(arm.componentOrder + 1, 0.018f, new()
        {
            aTransform = End($"HoseFrom{joint}"),
            bTransform = End($"HoseTo{joint}"),
            aMovementComponent = arm,
            bMovementComponent = arm,
            splineSamples = 10,
            aDirStart = new(0, 0.1f, Slack * 1.8f),
            aDirEnd = new(0, 0.1f, Slack),
            bDirStart = new(0, 0.1f, Slack * 1.8f),
            bDirEnd = new(0, 0.1f, Slack),
        });

        Transform End(string name)
        {
            Transform end = rig.AddAt(name).Transform;
            // The marks at both ends point to the joint, so the forward axis does too, and the
            // positive Z in the directions above leads the hose into the bend from either side.
            end.LocalRotation = Turn.Look(rig.Place(name).Mark.Towards);
            return end;
        }
    }

    private KrConcretePouringComponent AddOutlet(Rigging rig, uint uid, KrConcreteGathererComponent drum, KrMovementComponent[] arms)
    {
        KrHingeLockComponent hose = AddHose(rig, uid);
        SceneObject end = rig.AddAt("HoseEnd");
        end.Transform.LocalRotation = Turn.Look(rig.Place("HoseEnd").Mark.Towards);
        Transform tip = rig.AddAt("BoomTip").Transform;
        // AddConcreteOutlet runs this callback after its own settings, so the state and the
        // raycast transform given here replace the drum's state and the hose end. The stream is as
        // wide as the hose: 2 * 0.07 = 0.14.
        return drum.AddConcreteOutlet(end, uid + 1, PumpingSpeed, (float)HoseRadius * 2, outlet =>
        {
            outlet.machineState = KrMachineState.Function1;
            outlet.hose = hose;
            outlet.raycastTransform = tip; // the hose swings before it hangs still
            // PourView goes through this array as well and counts the hose as over the boards only
            // while each entry passes.
            outlet.checkComponents = [new(arms[0], ClearOfTheTruck), .. arms[1..].Select(static arm => Unfolded(arm))];
            MixerBody.AddDrum(rig, drum, outlet);
        });
    }

    private static KrConcretePouringComponent.KrBlockerComponents Unfolded(KrMovementComponent arm) => new(arm, 0.25f);

    /// <summary>Held beside the last arm, or hanging from it, whatever way it has fallen.</summary>
    private KrHingeLockComponent AddHose(Rigging rig, uint uid)
    {
        Body body = rig.AddBody("PumpHose", KrLayer.M_CompIgnore, 0.02f);
        body.InertiaTensor = new Vector3(0.1f);
        SceneObject hose = rig["PumpHose"];
        // The last arm must have its body by now, which is why Rig makes the arms before the
        // outlet.
        hose.Add<ConfigurableJoint>(joint =>
        {
            joint.ConnectedBody = rig[LastArm].Get<Body>();
            joint.Axis = -Vector3.UnitX;
            joint.SecondaryAxis = Vector3.UnitY;
        });
        KrHingeLockComponent made = hose.Add<KrHingeLockComponent>(hangs =>
        {
            hangs.machineState = KrMachineState.Function1;
            // After the outlet, whose order is 56, and before PourView at 59.
            hangs.componentOrder = 57;
            hangs.componentUID = uid;
            // The fold of 179 degrees lies inside these limits with 21 to spare, so neither stop
            // is met on the way between lying along the arm and hanging.
            hangs.minAngle = -FreeAngle;
            hangs.maxAngle = FreeAngle;
            hangs.freeDamper = 0.05f;
            hangs.freeMaxForce = 0.2f;
            hangs.freeAngularDrag = 1.5f;
            hangs.snapSpring = 3;
            hangs.snapDamper = 1;
        });
        made.AddClamp();
        return made;
    }

    private static void AddViews(Rigging rig, KrConcretePouringComponent outlet, Transform[] joints)
    {
        KrCameraTargetOrbitStatic work = rig.LookAtWork(18, fromSide: 34, tilt: 36);
        work.highParts = joints;
        work.findServed = FindBoards;
        rig.LookAround(KrMachineState.Function1, "BoomView", 18);
        KrCameraTargetOrbit hose = rig.LookAround(KrMachineState.Function1, "HoseView", 9, KrText.CameraTargetHook);
        // The view takes its heading from a child of the turret, so it turns with the boom and not
        // with each swing of the hose.
        hose.forwardTarget = rig["Turret"].AddChild("PastBoom").Transform;
        hose.forwardTarget.LocalRotation = Turn.Euler(0, PastBoom, 0);
        hose.tiltAtStart = 50;
        // PourView compares the current camera with these two objects, so it has to be given the
        // very targets made above.
        rig["PumpHose"].Add<PourView>(view =>
        {
            view.machineState = KrMachineState.Function1;
            view.componentOrder = 59;
            view.outlet = outlet;
            view.fromAfar = work;
            view.fromAbove = hose;
        });
    }

    /// <summary>The boards that wait for concrete, if they are near enough to be seen with the pump.</summary>
    private static Vector3? FindBoards(Vector3 near)
    {
        IEnumerable<Vector3> boards = WorkPlaces.Tasks<KrConditionConcrete>().SelectMany(static task => task.Forms)
            .Select(static form => form.Get<MeshRenderer>()!.WorldBounds.Center);
        // Distance counts to the centre of a form's bounds: a long form whose near edge is within
        // 45 metres still drops out if its centre is not.
        return WorkPlaces.Nearest(boards.Where(place => Vector3.Distance(place, near) < Nearby), near);
    }
}
