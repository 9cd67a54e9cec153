/*
 * Folds a cover by giving its joint one of two target rotations and letting the joint's spring
 * drive pull it there. InitComponent sets up the joint and starts in state 0; without a joint it
 * logs an error and disables the component. Toggles, resets and restores all go through
 * SetToggleState, which keeps the state and the joint's target in step. Saving stores the state
 * with the pose, and restoring places the part before it sets the state.
 */
using Kr.Localization;
using Kr.Persistence;

namespace Kr.MachineSystem;

/// <summary>A cover that the player folds from one position to another.</summary>
public sealed class KrHingeSwingComponent : KrMachineComponent, IKrPouringExtension
{
    public ConfigurableJoint? confJoint;

    /// <summary>The joint's target in state 0 and in state 1.</summary>
    public Quaternion targetRotation0 = Quaternion.Identity, targetRotation1 = Quaternion.Identity;

    [Unused] public bool overrideCenterOfMass;
    [Unused] public Vector3 centerOfMass;
    public float snapSpring = 10, snapDamper = 0.5f, snapMaxForce = 20;

    /// <summary>Degrees, in place of the joint's own limits.</summary>
    public bool useLimits;
    public float lowLimit, highLimit;

    public KrText contextMenuText = KrText.toggleCover;

    private int state;

    public KrText ContextMenuText => contextMenuText;

    public int State => state;

    public override void InitComponent()
    {
        if (!confJoint)
        {
            Log.Error("Set the configurable joint reference in the inspector to avoid mixups!", Object);
            Enabled = false;
            return;
        }
        confJoint.AngularXMotion = JointMotion.Limited;
        if (useLimits)
        {
            // Negating the limits also swaps them: 0 to 90 degrees becomes -90 to 0 on the joint,
            // so that low stays below high.
            confJoint.LowAngularXLimit = confJoint.LowAngularXLimit with { Limit = -highLimit };
            confJoint.HighAngularXLimit = confJoint.HighAngularXLimit with { Limit = -lowLimit };
        }
        confJoint.AngularXDrive = new(snapSpring, snapDamper, snapMaxForce);
        if (overrideCenterOfMass && cachedRigidbody) cachedRigidbody.CenterOfMass = centerOfMass;
        SetToggleState(0);
    }

    /// <summary>
    /// Any value but 0 selects targetRotation1, and the next toggle leads from it back to 0.
    /// </summary>
    public void SetToggleState(int targetState)
    {
        state = targetState;
        if (confJoint) confJoint.TargetRotation = state == 0 ? targetRotation0 : targetRotation1;
    }

    public void ToggleHinge() => SetToggleState(state == 0 ? 1 : 0);

    public void ToggleExtension() => ToggleHinge();

    public override void ResetComponent(ResetObjectType setType) => SetToggleState(0);

    public override void OnStore()
    {
        var record = new KrHingeSwingComponentPersistence { state = state };
        (record.positionOffset, record.rotationOffset) = KrHingePose.On(machine, Transform);
        componentData = record;
        base.OnStore();
    }

    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is not KrHingeSwingComponentPersistence record) return;
        // Old saves have no pose: it then reads as nothing.
        (Vector3 position, Quaternion rotation) = KrHingePose.On(machine, Transform);
        // Position and rotation are judged apart: one within 0.01 of nothing keeps the part's
        // current value, while the other may still come from the record.
        if (!record.positionOffset.AlmostEquals(Vector3.Zero, 0.01f)) position = record.positionOffset;
        if (!record.rotationOffset.AlmostEquals(Quaternion.Identity, 0.01f)) rotation = record.rotationOffset;
        KrHingePose.Apply(machine, Transform, position, rotation);
        SetToggleState(record.state);
    }
}
