/*
 * Takes cargo onto the hook, decides whether it may be let go, and releases it. Connect makes this
 * hook the owner of the cargo, hangs it on the joint through HangOnRope and joins its components
 * to the machine; Release undoes that through LetGo and then clears the hook's own state.
 * Disconnect and ForceDisconnect both lead to Release, but just the first asks CanDisconnect.
 * ConnectedCargo, HasConnectedCargo and the machine's hasConnectedHookCargo have to change
 * together, because the hook's other code tells a loaded hook from an empty one by them.
 */
using Kr.Localization;
using Kr.Sound;
using Kr.UI;

namespace Kr.MachineSystem;

// Taking cargo, letting it go and handing it over.
public partial class KrHookComponent
{
    /// <summary>A load is put down only on something solid: the ray begins above its origin and ends below.</summary>
    private const float FeelsFromAbove = 0.3f;
    /// <summary>
    /// Measured from the raised origin, so the ray reaches 0.9 - 0.3 = 0.6 below the foot of the
    /// load.
    /// </summary>
    private const float FeelsFor = 0.9f;

    private const float HangingDrag = 1;
    private const float HangingAngularDrag = 10;
    private const float ReleasedDrag = 0.1f;

    /// <summary>
    /// Static, so hooks share it and each search overwrites the last: read the hits before
    /// searching again. It has room for eight.
    /// </summary>
    private static readonly RayHit[] below = new RayHit[8];

    /// <summary>
    /// The body's own angular drag while the load hangs. HangOnRope fills it before setting the
    /// hanging value, and LetGo gives it back.
    /// </summary>
    private float storedAngularDrag;

    public List<KrCargoObject?> CargoObjects => connectedCargo;

    public KrMachineCategoryRank CargoRank => cargoRank;

    public KrMachineCategory MachineCategory => KrMachineCategory.Hook;

    /// <summary>
    /// Ranks are bit flags, and one shared bit is enough: 0b011 and 0b110 meet in 0b010.
    /// </summary>
    internal bool SuitsRank(KrCargoObject cargo) => (cargo.CargoRank & cargoRank) != 0;

    public bool CanConnect(KrCargoObject? target) =>
        target && SuitsRank(target) && target.initState != KrCargoObject.CargoState.IsForceStatic && target == triggeredCargo
        && !target.IsFixated;

    /// <summary>
    /// More than a query: a refusal for want of ground opens a message window, so don't ask it
    /// every frame.
    /// </summary>
    public bool CanDisconnect(KrCargoObject? target)
    {
        if (!target || target != ConnectedCargo) return false;
        // Once the load has triggered another loading component, that one decides alone and the
        // ground isn't looked at.
        if (target.triggeredLoadingComponent.IsAlive()) return target.triggeredLoadingComponent.CanConnect(target);
        SceneObject? ground = FindGroundBelow(target);
        KrBulkCargoComponent? bed = ground ? ground.GetInParents<KrBulkCargoComponent>() : null;
        if (ground && !bed) return true;
        // What lies loose in a truck's bed does not hold a load, and lowering that further wouldn't help.
        string? obstacle = bed && bed.InUse ? KrText.machineHasBulkCargoLoaded.Translate()
            : IsLoadTouching ? WhyNotLetGo() : KrText.cargoToHighAboveGround.Translate();
        // WhyNotLetGo gives null when no lever would free a load that leans on something. It may
        // then go even without ground below.
        if (obstacle is null) return true;
        KrUIWindowController.ShowMessageWindow(obstacle);
        return false;
    }

    private static SceneObject? FindGroundBelow(KrCargoObject cargo)
    {
        Vector3 from = FootOf(cargo) + new Vector3(0, FeelsFromAbove, 0);
        int solid = KrLayerManager.SolidObjects & ~KrLayerManager.Mask(KrLayer.ForkLiftCollision);
        int count = Physics.RaycastAll(from, -Vector3.UnitY, below, FeelsFor, solid);
        for (int i = 0; i < count; i++)
        {
            SceneObject touched = below[i].Collider.Object;
            // The ray starts above the foot and can meet the load itself, which is skipped. A
            // thing that belongs to no cargo gives null here, differs from the load and so counts
            // as ground.
            if (touched.GetInParents<KrCargoObject>() != cargo) return touched;
        }
        return null;
    }

    /// <summary>Long pieces may hang upright from one end.</summary>
    private static Vector3 FootOf(KrCargoObject cargo)
    {
        if (!cargo.userCustomCargoJointOffset || !cargo.cargoTrigger) return cargo.Transform.Position;
        Vector3 middle = cargo.Transform.ToWorldPoint(cargo.cargoTrigger.Center);
        Vector3 half = cargo.cargoTrigger.Size / 2;
        // Half the height of the turned box: each half side counts by how steeply its axis stands.
        // A piece 6 long in X reaches 3 below its middle when X is upright, but just half.Y when
        // it lies flat.
        float below = MathF.Abs(cargo.Transform.Right.Y) * half.X + MathF.Abs(cargo.Transform.Up.Y) * half.Y
            + MathF.Abs(cargo.Transform.Forward.Y) * half.Z;
        return middle - new Vector3(0, below, 0);
    }

    public bool CanTransfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent) =>
        this.CanHandOver(targetObject, targetLoadingComponent);

    public void Transfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent) =>
        this.HandOver(targetObject, targetLoadingComponent);

    /// <summary>The player's button.</summary>
    public void ToggleCargoConnection() => this.Toggle(ConnectedCargo, triggeredCargo);

    private void AnswerAction()
    {
        if (HasUseForAction) ToggleCargoConnection();
        else if (showIndicator) this.TellNothingToTake(FindWhatIsWrong()); // otherwise the rig's drive is at work
    }

    /// <summary>Whoever sees the hook over a piece from afar can't tell how far it still is.</summary>
    private string FindWhatIsWrong()
    {
        // Up to 0.7 sideways the hook counts as over the piece and the answer is about height.
        // From there to 6 it tells the distance, and beyond 6 there is nothing to lift.
        const float Beside = 0.7f, Near = 6;
        if (machine.GetInChildren<KrHookTrigger>() is { IsOverStrapped: true }) return KrText.hud_Strapped.Translate();
        Vector3 tip = Tip;
        KrCargoManager.CargoRef? piece = Manager // what lies on a truck can be taken, too
            ? Manager.NearestCargoToPosition(tip, static piece => piece.IsLoose || piece.IsLoaded && piece.obj) : null;
        if (piece is null) return KrText.hud_NothingToLift.Translate();
        float beside = KrUtil.Distance2d(tip, piece.IndicatorPosition), above = tip.Y - piece.IndicatorPosition.Y;
        if (beside > Near) return KrText.hud_NothingToLift.Translate();
        if (beside > Beside) return KrText.hud_HookBeside.Translate(InMetres(beside));
        return above > 0 ? KrText.hud_HookTooHigh.Translate(InMetres(above)) : KrText.hud_HookTooLow.Translate();
    }

    private static string InMetres(float length) => KrText.map_Metres.Translate(Written.Number(length, "0.0"));

    public void Connect(KrCargoObject? target)
    {
        if (!target || HasConnectedCargo || !CanConnect(target)) return;
        target.LeaveTriggerOf(this);
        target.owningLoadingComponent = this;
        // Comes before HangOnRope, which needs the body that is read from the target below.
        target.ActivateRigidbody();
        ConnectedCargo = target;
        HasConnectedCargo = true;
        target.ConnectCargo(true);
        HangOnRope(target, target.Body!);
        ShowRope(target);
        JoinComponents(target);
        Tell(target, isConnected: true);
        soundData.DispatchSoundEvent(SoundEvent.On);
        machine.hasConnectedHookCargo = true;
        UpdateInputMode();
    }

    public void Disconnect(KrCargoObject? target)
    {
        if (HasConnectedCargo && target && CanDisconnect(target)) Release();
    }

    private void Release()
    {
        // A reference that isn't null can still fail the second test. LetGo is skipped then, but
        // the hook's state below is cleared all the same.
        if (ConnectedCargo is { } hanging && hanging) LetGo(hanging);
        ConnectedCargo = null;
        GoalOfLoad = null;
        HasConnectedCargo = machine.hasConnectedHookCargo = false;
        HideRope();
        soundData.DispatchSoundEvent(SoundEvent.Off);
        // Comes last, because it picks the controls by HasConnectedCargo.
        UpdateInputMode();
    }

    private void LetGo(KrCargoObject hanging)
    {
        placeOfLast = hanging.Transform.Position;
        PartComponents(hanging);
        if (hanging.Body is { } body)
        {
            // Ends what PassThroughMachine began, when parts of the crane were told to ignore this
            // load.
            HitMachineAgain(body);
            body.AngularDrag = storedAngularDrag;
            body.Drag = ReleasedDrag;
        }
        storedAngularDrag = 0;
        hanging.owningLoadingComponent = null;
        // Removes the KrLoadTouch as well, so IsLoadTouching is false from here on.
        DestroyJoint();
        Tell(hanging, isConnected: false);
        hanging.ConnectCargo(false);
        RemovedTriggeredCargo(hanging);
    }

    private void Tell(KrCargoObject cargo, bool isConnected) =>
        KrEvents.CargoConnected.Fire(Manager, new KrCargoConnectedArgs(isConnected, cargo.CargoUID, cargo.cargoID, machine.data.machineID));

    /// <summary>
    /// Skips CanDisconnect: the load goes wherever it hangs, and no message appears. It still has
    /// to be the one on this hook.
    /// </summary>
    public void ForceDisconnect(KrCargoObject? target)
    {
        if (HasConnectedCargo && target && target == ConnectedCargo) Release();
    }
}
