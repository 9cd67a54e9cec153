using Kr.MachineSystem;

namespace Kr;

// The views of the current machine: which one is current, and which each state returns to.
public partial class KrCameraManager
{
    /// <summary>The view in use. None when its machine has left the world.</summary>
    [AliveOrNull] public KrCameraTarget? CurrentTarget { get => field.OrNull(); private set; }

    [Unused] public bool IsCurrentTargetSet => CurrentTarget;

    public Dictionary<KrMachineState, List<KrCameraTarget>> CurrentTargets { get; private set; } = [];

    private static KrMachineState CurrentMachineState =>
        KrMachineManager.CurrentMachine ? KrMachineManager.CurrentMachineState : KrMachineState.Undefined;

    /// <summary>Takes over the views of the machine that the player now drives.</summary>
    public static void SetCameraTargets(Dictionary<KrMachineState, List<KrCameraTarget>> targets)
    {
        Instance.CurrentTargets = targets;
        NextTarget(functionSwitch: false, KrCameraType.Vehicle);
    }

    /// <summary>The views of a state; of the machine's present state for Undefined.</summary>
    public static List<KrCameraTarget> GetCameraTargets(KrMachineState state) =>
        Instance.CurrentTargets.GetValueOrDefault(state == KrMachineState.Undefined ? CurrentMachineState : state) ?? [];

    /// <summary>The player's choice among the views of the present state.</summary>
    public static void SetCameraTarget(KrCameraTarget target, bool clearCurrentSelected)
    {
        if (!GetCameraTargets(KrMachineState.Undefined).Contains(target))
        {
            Log.Warning("Selected CameraTarget is not valid!");
            return;
        }
        Instance.SwitchCameraTarget(target, clearCurrentSelected);
        target.machine.LastActiveCameraTarget = target; // otherwise the state would return to one from before
    }

    /// <summary>Goes to the view of the state in which the machine starts.</summary>
    public static void ActivateDefaultTarget()
    {
        if (!KrMachineManager.CurrentMachine) return;
        if (ReturnsTo(KrMachineManager.CurrentMachine.DefaultState) is { } view && view) Instance.SwitchCameraTarget(view, clear: false);
    }

    /// <summary>The machine's last view, if it belongs to the state. Else the one that the player has chosen there, or its first.</summary>
    private static KrCameraTarget? ReturnsTo(KrMachineState state)
    {
        KrCameraTarget? last = KrMachineManager.CurrentMachine ? KrMachineManager.CurrentMachine.LastActiveCameraTarget : null;
        if (last && last.machineState == state) return last;
        List<KrCameraTarget> views = GetCameraTargets(state);
        KrCameraTarget? chosen = views.Find(static view => view.Selected);
        return chosen ? chosen : views.Find(static view => view.defaultForState);
    }

    /// <summary>Makes a view current. With <paramref name="clear"/>, its state no longer returns to the one before.</summary>
    public void SwitchCameraTarget(KrCameraTarget newTarget, bool clear)
    {
        if (CurrentTarget)
        {
            bool isOfSameState = CurrentTarget.machine == newTarget.machine && CurrentTarget.machineState == newTarget.machineState;
            if (clear && isOfSameState) CurrentTarget.Selected = false;
            CurrentTarget.DeactivateCamera();
            if (clear && CurrentTarget == newTarget) newTarget.BeginAnew();
        }
        CurrentTarget = newTarget;
        newTarget.Selected = true;
        if (newTarget.isStatic) cameraPivot!.SetParentAndReset(newTarget.Transform);
        else TakeBackPivot();
        ZoomDistance = newTarget.zoomMin;
        zoomDistanceTarget = newTarget.UsualZoom;
        ResetLens();
        if (KrAdministration.GameStarted && UI.KrUIHUDController.Instance) UI.KrUIHUDController.Instance.UpdateCameraIcon(newTarget);
        newTarget.SetActive();
        if (!newTarget.isStatic)
        {
            ApplyTiltAndLook(5);
            ApplyPosition(0);
        }
        cameraUpdateAction ??= UpdateMachineTarget;
    }

    /// <summary>Goes on to the state's next view of a kind; after a change of state, to the view that the state returns to.</summary>
    public static void NextTarget(bool functionSwitch, KrCameraType type) => Instance.GoToNextTarget(functionSwitch, type);

    private void GoToNextTarget(bool functionSwitch, KrCameraType type)
    {
        KrMachineState state = CurrentMachineState;
        if (!CurrentTargets.TryGetValue(state, out List<KrCameraTarget>? views))
        {
            if (state != KrMachineState.Off) Log.Error($"No CameraTarget setup for {state}");
            else if (ReturnsTo(KrMachineManager.CurrentMachine!.DefaultState) is { } view && view)
                SwitchCameraTarget(view, clear: !functionSwitch);
            return;
        }
        if ((functionSwitch || !CurrentTarget) && BeginState(state, views)) return;
        Cycle(views, type);
    }

    private bool BeginState(KrMachineState state, List<KrCameraTarget> views)
    {
        KrCameraTarget? first = ReturnsTo(state);
        if (!first && state == KrMachineState.Off) return false;
        if (!first && views.Count == 0)
        {
            Log.Error($"No CameraTarget is setup for MachineState: {state}");
            ActivateDefaultTarget();
            return true;
        }
        if (!first) Log.Error($"No Default CameraTarget setup for MachineState: {state}. Using first found one");
        SwitchCameraTarget(first ? first : views[0], clear: false);
        return true;
    }

    /// <summary>To the next view of the kind, or the next at all if there is none.</summary>
    private void Cycle(List<KrCameraTarget> views, KrCameraType type)
    {
        int selected = views.FindIndex(static view => view.Selected);
        if (selected < 0) return;
        views[selected].Selected = false;
        int next = selected + 1;
        for (int tries = 0; tries < views.Count && views[next % views.Count].type != type; tries++) next++;
        SwitchCameraTarget(views[next % views.Count], clear: true);
    }

    private void OnMachineModeSwitched(KrMachineModeSwitchedArgs args)
    {
        if (KrMachineManager.CurrentMachine) NextTarget(functionSwitch: true, KrCameraType.Vehicle);
    }
}
