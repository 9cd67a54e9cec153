namespace Kr.MachineSystem;

/// <summary>The hinge by which a machine of two bodies steers. It sits on the front body and bends both joints to one angle.</summary>
public partial class KrArticulatedComponent : KrMachineComponent
{
    [Unused] public Transform? centerOfMass;

    /// <summary>The pins of the hinge, and the rams beside it. Their x axes point up.</summary>
    public ConfigurableJoint? frontJoint, backJoint;

    public KrArticulatedController? articulatedFront;

    /// <summary>Degrees that the hinge is to bend; negative to the right.</summary>
    public float targetAngle;

    /// <summary>Degrees that the machine's steering bends it at most, to either side.</summary>
    public float maxSteerAngle;

    /// <summary>0 bent fully to one side, 0.5 straight, 1 bent fully to the other.</summary>
    public float SteerState => maxSteerAngle == 0 ? 0.5f : (targetAngle / maxSteerAngle + 1) * 0.5f;

    /// <summary>The hinge has not reached its angle yet.</summary>
    public bool IsBending => frontJoint && MathF.Abs(frontJoint.CurrentAngleX - targetAngle) > 1.5f;

    public override void InitComponent()
    {
        if (hasRigidbody && centerOfMass is not null) cachedRigidbody!.CenterOfMass = Transform.ToLocalPoint(centerOfMass.Position);
        if (maxSteerAngle == 0) maxSteerAngle = machine.MaxSteerInput;
        if (!frontJoint)
            Log.Error($"No front configurableJoint found. Can't initialize KrArticulatedComponent! ({machine.data.machineID})", Object);
        if (!backJoint)
            Log.Error($"No back configurableJoint found. Can't initialize KrArticulatedComponent! ({machine.data.machineID})", Object);
    }

    public override void FixedUpdateComponent() => Bend();

    public override void ResetComponent(ResetObjectType setType)
    {
        targetAngle = 0;
        Bend();
    }

    private void Bend()
    {
        Quaternion target = Turn.About(Vector3.UnitX, targetAngle);
        if (frontJoint) frontJoint.TargetRotation = target;
        if (backJoint) backJoint.TargetRotation = target;
    }
}
