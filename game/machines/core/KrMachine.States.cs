using System.Collections;
using Kr.Localization;
using Kr.Mission;
using Kr.UI;
using Kr.VisualFx;

namespace Kr.MachineSystem;

// Off, driving, working: which state the machine is in and when it may change.
public abstract partial class KrMachine
{
    private const int SwitchMessageID = -2;

    private const float SecondsOfWarning = 4;

    private double wishedToDriveAt = double.MinValue;

    /// <summary>Warn of what stands above the machine when it begins to work.</summary>
    public bool checkAreaAbove;

    /// <summary>Metres above the machine that must be free.</summary>
    public float checkAreaHeight = 10;

    /// <summary>Always exactly one of Off, Drive, Function1 and Function2.</summary>
    public KrMachineState currentMachineState { get; private set; } = KrMachineState.Off;

    /// <summary>The state before the last change; an activated machine returns to it.</summary>
    protected internal KrMachineState lastActiveState = KrMachineState.Off;

    /// <summary>Why the last change of state was refused.</summary>
    public string ErrorMessageFunctionSwitch { get; protected set; } = "";

    /// <summary>Everything may be switched at any time, for tests of the game.</summary>
    private static bool IgnoresSwitchRules => KrAdministration.Instance && KrAdministration.Instance.ignoreFunctionSwitch;

    private bool IsCurrentMachine => this == KrMachineManager.CurrentMachine;

    /// <summary>The player drives it or tows it: of others the screen and the marks in the world say nothing.</summary>
    public bool IsPlayers => IsCurrentMachine || HasConnectedActiveCoupling && ConnectedActiveMachine!.IsPlayers;

    /// <summary>False when the machine is in that state already.</summary>
    public bool SetMachineState(KrMachineState newState)
    {
        if (newState == currentMachineState) return false;
        if (IsCurrentMachine) ShowMinimapWhileDriving(newState);
        KrMachineState oldState = lastActiveState = currentMachineState;
        currentMachineState = newState;
        if (IsCurrentMachine) KrEvents.MachineModeSwitched.Fire(this, new KrMachineModeSwitchedArgs(this, oldState, newState));
        TellParts(part => part.SetMachineState(oldState, newState));
        return true;
    }

    /// <summary>An activated machine does again what it did last. One that is on already stays as it is.</summary>
    private void ReturnToLastState()
    {
        if (currentMachineState == KrMachineState.Off)
            SetMachineState((lastActiveState & KrMachineState.Active) != 0 ? lastActiveState : DefaultState);
    }

    private static void ShowMinimapWhileDriving(KrMachineState newState)
    {
        if (KrGameSettings.DataInstance.minimapControlSetting != KrGameSettings.KrMinimapControlSettings.Automatic) return;
        if (!KrUIHUDController.Instance || !KrUIHUDController.Instance.minimap) return;
        KrUIMinimap minimap = KrUIHUDController.Instance.minimap;
        if (minimap.MinimapState == KrUIMinimap.State.On != (newState == KrMachineState.Drive)) minimap.ToggleMinimap();
    }

    /// <summary>May the machine change to a state now? If not, <see cref="ErrorMessageFunctionSwitch"/> tells why.</summary>
    public virtual bool CanSwitchMode(KrMachineState targetState)
    {
        if (IgnoresSwitchRules) return true;
        if (hasStabilizer && !isStabilized && targetState != KrMachineState.Drive)
        {
            ErrorMessageFunctionSwitch = "Stabilizer not extended";
            return false;
        }
        IKrPreventFunctionSwitch[] refusing = [.. preventFunctionSwitchComponents.Where(part => !part.CanSwitchMode(targetState))];
        if (refusing.Length > 0)
        {
            ShowRefusals(refusing);
            return false;
        }
        if (targetState != KrMachineState.Drive && checkAreaAbove) WarnOfObstaclesAbove();
        return true;
    }

    /// <summary>Parts with a mesh show it in red and where they should be; the others give a text.</summary>
    private void ShowRefusals(IKrPreventFunctionSwitch[] refusing)
    {
        var chains = new List<KrMovementComponent>();
        string reasons = "";
        foreach (IKrPreventFunctionSwitch part in refusing)
        {
            if (!part.HasHighlightMesh)
            {
                reasons += "\n" + part.ErrorMessageFunctionSwitch;
                continue;
            }
            if (part.GetType() == typeof(KrMovementComponent)) AddChain((KrMovementComponent)part, chains);
            if (KrVisualFxSystem.Instance)
                KrVisualFxSystem.Instance.RegisterComponentHighlightMesh(part.HighlightMesh, KrHighlightControl.HighlightColor.Red);
        }
        foreach (KrMovementComponent part in chains) part.HighlightRetractionState();
        reasons = reasons.Trim();
        ErrorMessageFunctionSwitch = KrText.retractHighlightedComponents.Translate() + (reasons.Length > 0 ? "\n" + reasons : "");
    }

    private static void AddChain(KrMovementComponent part, List<KrMovementComponent> chain)
    {
        for (KrMovementComponent? link = part.lastComponentInChain ? part.lastComponentInChain : part; link; link = link.ParentComponent)
            if (link.HasHighlightMesh) chain.AddIfNotContained(link);
    }

    private void WarnOfObstaclesAbove()
    {
        if (!KrPositionManager.Instance || !machineTrigger) return;
        const float FromGround = 0.5f;
        float roof = MathF.Max(machineTrigger.Size.Y, FromGround); // a kerb or a fence beside the legs is not above
        bool isTaken = KrPositionManager.Instance.CheckAllStaticObjects(GetPosition(), GetRotation(),
            machineTrigger.Size, machineTrigger.Center, startHeight: roof, sweepDistance: FromGround + checkAreaHeight - roof,
            KrPositionManager.SweepTestParams.IncorporateCenterOffset | KrPositionManager.SweepTestParams.Invert);
        if (!isTaken) return;
        KrUIWindowController.ShowMessageWindow(KrText.obstaclesAboveMachine, SecondsOfWarning);
        StartRoutine(PointOut(KrPositionManager.Instance.FirstInTheWay));
    }

    /// <summary>From behind the machine one hardly sees what is above it.</summary>
    private IEnumerator PointOut(Vector3 obstacle)
    {
        const float Size = 0.5f;
        SceneObject? sign = KrMissionHelper.CreateIndicator(Transform, obstacle, Quaternion.Identity);
        if (sign) sign.Transform.LocalScale = new(Size);
        yield return Wait.Seconds(SecondsOfWarning);
        if (sign) sign.Destroy();
    }

    /// <summary>As <see cref="CanSwitchMode"/>, and shows the player why not.</summary>
    public bool CanSwitchMachineState(KrMachineState newState)
    {
        if (CanSwitchMode(newState)) return true;
        if (KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.ActivateComponentHighlighting();
        KrUIWindowController.ShowMessageWindow(ErrorMessageFunctionSwitch, SecondsOfWarning, SwitchMessageID, true);
        return false;
    }

    public bool SetNextMachineState()
    {
        KrMachineState next = GetNextMachineState((KrMachineState)((int)currentMachineState << 1));
        return next != currentMachineState && CanSwitchMachineState(next) && SetMachineState(next);
    }

    /// <summary>The first state on offer from this one on; after the last comes Drive. The present one when there is none.</summary>
    public KrMachineState GetNextMachineState(KrMachineState nextState)
    {
        for (int tries = 0; tries < 4; tries++)
        {
            if (nextState > availableStates) nextState = KrMachineState.Drive;
            if ((availableStates & nextState) != 0) return nextState;
            nextState = (KrMachineState)((int)nextState << 1);
        }
        return currentMachineState;
    }

    /// <summary>
    /// The player's button. A machine with outriggers in Drive only begins to set them out; it changes its state when they stand.
    /// </summary>
    public void CycleThroughMachineStates()
    {
        if (IsDriving) return;
        KrMachineState before = currentMachineState;
        if (!hasStabilizer || currentMachineState != KrMachineState.Drive) SetNextMachineState();
        if (hasStabilizer && currentMachineState == KrMachineState.Drive) ToggleStabilizer();
        bool isRefused = before != KrMachineState.Drive && currentMachineState == before;
        wishedToDriveAt = isRefused ? Clock.Now : double.MinValue;
    }

    /// <summary>
    /// The machine's arm has folded by itself. Whoever wanted to drive off before, and was told to fold it, needn't ask again.
    /// </summary>
    internal void DriveAsWished()
    {
        const double Remembered = 60; // seconds
        if (Clock.Now > wishedToDriveAt + Remembered || currentMachineState == KrMachineState.Drive) return;
        wishedToDriveAt = double.MinValue;
        if (this == KrMachineManager.CurrentMachine) CycleThroughMachineStates();
    }

    public bool HasMultipleStates() => (availableStates & ~DefaultState) != 0;

    public void ResetToDefaultState()
    {
        ResetMachineComponents(resetAll: true, ResetObjectType.ResetFunction);
        SetMachineState(DefaultState);
    }

    /// <summary>Puts all parts, or those that work now, back to their rest pose.</summary>
    public void ResetMachineComponents(bool resetAll, ResetObjectType setType) => TellParts(part =>
    {
        if (!resetAll && !part.IsStateActive) return;
        part.RestoreComponentOffsets(initialOffsets: true);
        part.ResetComponent(setType);
    });
}
