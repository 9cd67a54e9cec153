/*
 * Joins a towed machine to a towing one and parts them again. ConnectCoupling does the whole work
 * for both halves: it checks them, moves the towing machine until they meet, records the
 * connection on each side and then creates the joint. DisconnectCoupling reverses this, and the
 * active half hands its own requests on to these two methods. The machine manager knows the half
 * from InitComponent until OnSelfDestruct.
 */
using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>The half of a coupling on the machine that is towed. It makes the joint.</summary>
public partial class KrMachineCouplingPassive : KrMachineCoupling
{
    /// <summary>Where the mark of a free trailer floats above the coupling.</summary>
    public Vector3 indicatorOffset = Vector3.UnitY;

    [Unused] public JointMotion xMotion, yMotion, zMotion;
    [Unused] public JointLimit motionLimit;

    /// <summary>A trailer turns freely about its coupling, unless its model limits it.</summary>
    public JointMotion xAngularMotion = JointMotion.Free, yAngularMotion = JointMotion.Free, zAngularMotion = JointMotion.Free;
    [Unused] public JointLimit lowAngularXLimit, highAngularXLimit, angularYLimit, angularZLimit;

    public override KrCouplingPart CouplingPart => KrCouplingPart.Passive;

    public override void InitComponent()
    {
        base.InitComponent();
        KrMachineManager.Instance.RegisterPassiveCoupling(this);
    }

    public override void OnSelfDestruct()
    {
        base.OnSelfDestruct();
        KrMachineManager.Instance.UnregisterPassiveCoupling(this);
    }

    /// <summary>
    /// Besides the two halves, both machines are asked, so a machine that already has such a
    /// connection through another coupling is refused.
    /// </summary>
    public override bool CanConnectCoupling(KrMachineCoupling targetCoupling) =>
        !IsConnected && !targetCoupling.IsConnected && !machine.HasConnectedActiveCoupling
        && !targetCoupling.machine.HasConnectedPassiveCoupling;

    /// <summary>A trailer stands on its legs before it is left alone: the first attempt only sets them out.</summary>
    public override bool CanDisconnectCoupling()
    {
        // Asking has an effect: with the legs still in, this shows a message, starts them and
        // answers false. Nothing here tries again, so the caller has to ask once more when
        // isStabilized is true.
        if (!IsConnected) return false;
        if (!machine.hasStabilizer || machine.isStabilized) return true;
        KrUIWindowController.ShowMessageWindow(KrText.extendingOutrigger, 2);
        if (!machine.StabilizersComeOut) machine.ToggleStabilizer(); // they do already at a second attempt
        return false;
    }

    public override void SetupConnection(KrMachineCoupling targetCoupling)
    {
        ConnectedCoupling = targetCoupling;
        machine.SetConnectedActiveCoupling(targetCoupling, connect: true);
        // ToggleStabilizer only switches over, hence the test that the legs are out. Before the
        // game has started they keep the state they have.
        if (KrAdministration.GameStarted && machine.hasStabilizer && machine.isStabilized) machine.ToggleStabilizer();
    }

    public override void ClearConnection(KrMachineCoupling targetCoupling)
    {
        ConnectedCoupling = null;
        machine.SetConnectedActiveCoupling(targetCoupling, connect: false);
    }

    public override bool ConnectCoupling(KrMachineCoupling? targetCoupling)
    {
        if (!targetCoupling || !CanConnectCoupling(targetCoupling)) return false;
        KrMachineManager.DrawPassivCouplings = false;
        // The halves must meet before Join, or the joint would begin with a gap between its
        // anchors.
        MoveTowingMachine(targetCoupling);
        SetupConnection(targetCoupling);
        targetCoupling.SetupConnection(this);
        Join(targetCoupling);
        return true;
    }

    /// <summary>Brings the two halves together. The trailer stays where it stands.</summary>
    private void MoveTowingMachine(KrMachineCoupling towing)
    {
        // The gap is measured in the towing half's frame and applied in the tractor's. With both
        // frames aligned, a tractor at z 0, its coupling at -3 and the trailer's at -5 give -2:
        // the tractor goes to -2 and its coupling to -5.
        Vector3 way = towing.Transform.ToLocalPoint(Transform.Position);
        KrMachine tractor = towing.machine;
        tractor.SetObject(tractor.MainTransform!.ToWorldPoint(way), tractor.GetRotation(), SetObjectParams.IgnoreCenterOffset,
            ResetObjectType.SetPosition);
    }

    private void Join(KrMachineCoupling towing)
    {
        jointCoupling = correspondigRigidbody!.Object.Add<ConfigurableJoint>(joint =>
        {
            joint.Anchor = jointAnchorOffset;
            joint.ConnectedAnchor = towing.jointAnchorOffset;
            joint.LimitLinearMotion(xMotion, yMotion, zMotion, motionLimit);
            joint.LimitAngularMotion((xAngularMotion, lowAngularXLimit, highAngularXLimit), (yAngularMotion, angularYLimit),
                (zAngularMotion, angularZLimit));
            joint.BodiesCollide = true;
            joint.ConnectedBody = towing.correspondigRigidbody;
        });
    }

    public override bool DisconnectCoupling(bool skipChecks)
    {
        // skipChecks passes over the legs, but an unconnected half still gives false.
        if (!IsConnected || !skipChecks && !CanDisconnectCoupling()) return false;
        if (machine.IsActive) KrMachineManager.DrawPassivCouplings = true;
        // Kept in a local because ClearConnection sets ConnectedCoupling to null.
        KrMachineCoupling towing = ConnectedCoupling!;
        towing.ClearConnection(this);
        ClearConnection(towing);
        if (jointCoupling) jointCoupling.Destroy();
        jointCoupling = null;
        return true;
    }
}
