using Kr.UI;

namespace Kr.MachineSystem;

// What the player asks of the part.
public partial class KrMovementComponent
{
    private const string NoAxis = "None", HookStick = "Stick2Horizontal", HookButton = "StickRight Button";

    /// <summary>The axis in use.</summary>
    public string inputAxis { get; private set; } = NoAxis;

    protected bool inputPressedForLongTime;
    protected float inputPressedTime;

    private IKrMovementBlocker? movementBlockerInterface;
    private float unloadMessageTimer;

    private bool IsSpedUp => inputPressedForLongTime && speedUpOnLongInput;

    /// <summary>The blocker forbids the part to move here.</summary>
    private bool IsRefused => onUnloadLocationInputOnly && movementBlockerInterface.IsAlive() && !onUnloadLocation;

    private bool onUnloadLocation;

    private void FindMovementBlocker()
    {
        if (!movementBlocker) return;
        movementBlockerInterface = movementBlocker as IKrMovementBlocker;
        if (!movementBlockerInterface.IsAlive()) Log.Error("Movement Blocker must implement IKrMovementBlocker interface.", Object);
    }

    /// <summary>Reads the control that the player's layout gives the part.</summary>
    public virtual void UpdateInputMode()
    {
        KrInputManager.VirtualInput.UnregisterAxis(inputAxis);
        bool isSae = KrGameSettings.DataInstance.inputMode == KrGameSettings.KrMachineInputMode.SAE_Euro;
        inputAxis = isSae ? inputAxis_SaeEuro : inputAxis_krDefault;
        KrInputManager.VirtualInput.RegisterAxis(inputAxis);
    }

    private bool SwapsDirection => KrGameSettings.DataInstance.inputMode switch
    {
        KrGameSettings.KrMachineInputMode.SAE_Euro => swapSAEAxisInputDirection,
        KrGameSettings.KrMachineInputMode.ISO => swapDefaultAxisForISO,
        _ => false,
    };

    /// <summary>The control that moves the part, as a small picture in a text.</summary>
    public string PictureOfControl(bool extends) => KrUIText.ReplaceIconTag($"{{KEY.{ControlFor(extends)}}}");

    /// <summary>The control that moves the part, as texts name it: in the layout with which a company begins.</summary>
    public string ControlFor(bool extends)
    {
        bool isForward = extends != flipInput;
        if (isOnRearLever) return isForward ? "RearUp" : "RearDown";
        return NameOf(inputAxis_krDefault, isForward);
    }

    /// <summary>The control that does in the player's layout what another does in the first one.</summary>
    /// <returns>Null for a control that doesn't move this part.</returns>
    internal string? InPlayersLayout(string control)
    {
        if (isOnRearLever || !IsUsedNow) return null;
        bool isForward = control == NameOf(inputAxis_krDefault, isForward: true);
        if (!isForward && control != NameOf(inputAxis_krDefault, isForward: false)) return null;
        return NameOf(inputAxis, isForward != SwapsDirection);
    }

    private bool IsUsedNow => (machineState & machine.currentMachineState) != 0;

    private static string NameOf(string axis, bool isForward) => axis switch
    {
        KrInputManager.InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL => isForward ? "LeftRight" : "LeftLeft",
        KrInputManager.InputData.AXIS_THUMBSTICKLEFT_VERTICAL => isForward ? "LeftUp" : "LeftDown",
        KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL => isForward ? "RightRight" : "RightLeft",
        KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_VERTICAL => isForward ? "RightUp" : "RightDown",
        _ => isForward ? "LeverUp" : "LeverDown",
    };

    private float ReadInput()
    {
        if (KrCameraManager.CameraControllActive || TurnsHookCargo || !isOnRearLever && TurnsView) return 0;
        float input = isOnRearLever ? KrRearLever.Push : KrInputManager.WorldInput.GetAxis(inputAxis, SwapsDirection);
        if (!IsRefused) return flipInput ? -input : input;
        if (input != 0 && Turns) TellWhyRefused();
        return 0;
    }

    /// <summary>With the button held, the stick turns the cargo on the hook instead.</summary>
    private bool TurnsHookCargo =>
        machine.hasConnectedHookCargo && inputAxis == HookStick && KrInputManager.WorldInput.GetButton(HookButton);

    private bool TurnsView => inputAxis == KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_VERTICAL && KrCameraManager.HasRightStick;

    private void TellWhyRefused()
    {
        if (Clock.Now <= unloadMessageTimer) return;
        KrUIWindowController.ShowMessageWindow(movementBlockerInterface!.TellMeWhy, 3, -78, true);
        unloadMessageTimer = (float)Clock.Now + 3;
    }

    private void CheckUnloadLocation()
    {
        if (!onUnloadLocationInputOnly || !movementBlockerInterface.IsAlive()) return;
        onUnloadLocation = movementBlockerInterface.CanMove;
        if (!onUnloadLocation && !KrAdministration.GameLoading) CheckAutoRetract(); // the ground may come later than the machine
    }

    /// <summary>Parts of a chain that listen to one control speed up together.</summary>
    private void CountLongInput()
    {
        if (!checkLongInput || inputPressedForLongTime) return;
        inputPressedForLongTime = IsSpedUpOnSameAxis(parent) || IsSpedUpOnSameAxis(child);
        if (inputPressedForLongTime) return;
        inputPressedTime += Clock.Step;
        inputPressedForLongTime = inputPressedTime >= speedUpTime;
    }

    private bool IsSpedUpOnSameAxis(KrMovementComponent? neighbour) =>
        neighbour && neighbour.inputPressedForLongTime && neighbour.inputAxis == inputAxis;
}
