/*
 * Shows the on-screen controls that the current machine needs in its present state. A switch of
 * state and a refresh take the same path: SetupControls clears everything and shows the machine's
 * own scheme, AddTowedControls lays the coupled machine's scheme over it, and ShowActions comes
 * last, after the pedals and sticks are in place. The fields activeScheme and activeInputElements
 * remember only what the machine itself needs, so that uncoupling can tell which controls must
 * stay. While virtualInputsActive is false, schemes are not shown, and RefreshControls builds them
 * anew when it turns true.
 */
using Kr.MachineSystem;
using static Kr.UI.KrUIVirtualInput;
using static Kr.UI.KrUIVirtualInputContainer;

namespace Kr.UI;

// The controls on the screen: each machine has its own in each of its states.
public partial class KrUIHUDController
{
    /// <summary>
    /// The special action button is in this mask beside both sticks, so it appears with the free
    /// camera too.
    /// </summary>
    private const InputElement FreeCamera = InputElement.Thumbstick_Left | InputElement.Thumbstick_Right
        | InputElement.Button_SpecialAction;

    /// <summary>The parent of all on-screen controls.</summary>
    public SceneObject virtualInputRoot = null!;

    public KrUIVirtualButton vInputSpecialAction = null!, vInputAccelerate = null!, vInputBrake = null!;
    public KrUIVirtualSlider throttleSlider = null!, steerSlider = null!, trackLeftSlider = null!, trackRightSlider = null!,
        sliderVertical = null!;
    /// <summary>
    /// A HUD may lack this slider, and likewise additionalStick, so each use tests for it first.
    /// </summary>
    public KrUIVirtualSlider? sliderHorizontal;
    public KrUIVirtualThumbstick leftStick = null!, rightStick = null!;
    public KrUIVirtualThumbstick? additionalStick;

    /// <summary>
    /// The loops that show, hide and release controls run over this array; a control missing from
    /// it is reached only through its own field.
    /// </summary>
    private KrUIVirtualInput[] virtualInputs = [];
    /// <summary>
    /// Kept so that SubtractInputScheme can put the machine's own icons back on controls it shared
    /// with a towed one.
    /// </summary>
    private KrUIVirtualInputScheme activeScheme = new();
    /// <summary>
    /// What the machine itself needs, after the player's settings have taken their part away. What
    /// a towed machine adds is never entered here; SubtractInputScheme relies on that.
    /// </summary>
    private InputElement activeInputElements;
    private bool virtualInputsActive = true;

    public KrUIVirtualInput ButtonSpecialAction => vInputSpecialAction;

    /// <summary>Switches all controls on the screen, for players who have others.</summary>
    public void SetVirtualInputsActive(bool value)
    {
        // ShowWhileUsed calls this again and again with the same value. Without this return the
        // controls would be rebuilt each time, and the reset in DeactivateControls would release a
        // lever in the player's hand.
        if (value == virtualInputsActive) return;
        // Must be set before RefreshControls, because SetupControls and ActivateInputScheme turn
        // back while it is false.
        virtualInputsActive = value;
        if (value)
        {
            RefreshControls();
            return;
        }
        foreach (KrUIVirtualInput control in virtualInputs) control.SetActive(active: false, routeEnabled: true);
        speedDisplay.SetPosition(SPEED_DISPLAY_POS_CONTROLLER);
        layout.Arrange();
    }

    public void ToggleVirtualInputs() => SetVirtualInputsActive(!virtualInputsActive);

    /// <summary>Builds the controls of the current machine anew.</summary>
    public void RefreshControls()
    {
        // Without a machine, or with one that has no controls of its own, everything stays as it
        // is.
        if (KrMachineManager.CurrentMachine is not { } machine || machine.inputContainer is null) return;
        SetupControls(machine.currentMachineState, machine.inputContainer);
        AddTowedControls(machine, machine.currentMachineState);
        machine.ShowActions();
    }

    /// <summary>
    /// The towed machine is asked for its scheme in the state of the machine that pulls it, not in
    /// its own. Run it after SetupControls, which would clear what is added here.
    /// </summary>
    private void AddTowedControls(KrMachine machine, KrMachineState state)
    {
        if (machine.HasConnectedPassiveCoupling && machine.ConnectedPassiveMachine!.inputContainer is { } towed)
            AddInputScheme(towed.GetInputScheme(state));
    }

    /// <summary>
    /// Replaces whatever was shown. Callers follow it with AddTowedControls and ShowActions, since
    /// both the towed controls and the actions are cleared here.
    /// </summary>
    public void SetupControls(KrMachineState machineState, KrUIVirtualInputContainer inputContainer)
    {
        speedDisplay.SetActive(machineState == KrMachineState.Drive);
        if (!virtualInputsActive)
        {
            HideActions();
            return;
        }
        DeactivateControls();
        // A machine that is off gets no controls; the old ones are already gone at this point.
        if (machineState == KrMachineState.Off) return;
        ActivateInputScheme(inputContainer.GetInputScheme(machineState));
        if (machineState == KrMachineState.Drive) PlaceDrivingControls(inputContainer);
        else PlaceFunctionControls(inputContainer.IsInputActive(machineState, InputElement.Slider_Vertical));
    }

    public void ActivateInputScheme(KrUIVirtualInputScheme scheme)
    {
        if (!virtualInputsActive) return;
        KrGameSettings.GameSettingsData settings = KrGameSettings.DataInstance;
        activeScheme = scheme;
        // A scheme may list both ways to accelerate, and the setting takes one away. With the
        // Buttons model the throttle slider is dropped and the accelerate and brake buttons stay;
        // with any other model the two buttons go and the slider stays.
        activeInputElements = scheme.activeElements & ~(settings.accelerationModel == KrGameSettings.KrAccelerationModel.Buttons
            ? InputElement.Slider_Throttle : InputElement.Button_Accelerate | InputElement.Button_Brake);
        // Tilting the device replaces the steering slider.
        if (KrGameSettings.IsSteeredByTilting) activeInputElements &= ~InputElement.Slider_Steer;
        SetActive(activeInputElements, active: true);
        SetupIcons(scheme, activeInputElements);
    }

    /// <summary>Adds what a coupled machine needs.</summary>
    public void AddInputScheme(KrUIVirtualInputScheme scheme)
    {
        if (!virtualInputsActive) return;
        if ((scheme.activeElements & activeInputElements) != 0) Log.Warning("Trying to activate an Input Element which is already active!");
        SetActive(scheme.activeElements, active: true);
        // Only the two main sticks take the towed machine's icons. A stick that both machines use
        // shows those of the towed one until SubtractInputScheme restores the others.
        SetupIcons(scheme, scheme.activeElements & (InputElement.Thumbstick_Left | InputElement.Thumbstick_Right));
        PlacePedals();
    }

    /// <summary>Takes them away again, except for those that the machine itself needs.</summary>
    public void SubtractInputScheme(KrUIVirtualInputScheme scheme)
    {
        // If the machine uses both sticks and the towed one the left and the additional stick, the
        // left one is shared: it stays and gets its icons back from activeScheme, while the
        // additional one is hidden.
        InputElement shared = scheme.activeElements & activeInputElements;
        if (shared != 0) Log.Warning("Trying to deactivate an Input Element which is still required!");
        SetActive(scheme.activeElements & ~activeInputElements, active: false);
        if (virtualInputsActive) SetupIcons(activeScheme, shared);
        PlacePedals();
    }

    private void SetActive(InputElement elements, bool active)
    {
        // One common bit is enough, so a single call can switch several controls.
        foreach (KrUIVirtualInput control in virtualInputs)
            if ((control.inputElement & elements) != 0) control.SetActive(active, routeEnabled: true);
    }

    private void SetupIcons(KrUIVirtualInputScheme scheme, InputElement elements)
    {
        if (elements.Has(InputElement.Thumbstick_Left)) scheme.SetupIcons(leftStick);
        if (elements.Has(InputElement.Thumbstick_Right)) scheme.SetupIcons(rightStick);
        if (elements.Has(InputElement.Thumbstick_Additional) && additionalStick) scheme.SetupIcons(additionalStick);
        if (elements.Has(InputElement.Slider_Vertical)) scheme.SetupIcons(sliderVertical);
        if (elements.Has(InputElement.Slider_Horizontal) && sliderHorizontal) scheme.SetupIcons(sliderHorizontal);
    }

    /// <summary>
    /// Null unless both the input manager and its tilt input exist, so callers need a single test.
    /// </summary>
    private static KrTiltInput? Tilt =>
        KrInputManager.Instance && KrInputManager.Instance.tiltInput ? KrInputManager.Instance.tiltInput : null;

    /// <summary>Releases all controls.</summary>
    public void ResetInputElements()
    {
        foreach (KrUIVirtualInput control in virtualInputs) control.Reset(instant: true);
        if (Tilt) Tilt.Reset();
    }

    public void DeactivateControls()
    {
        // Releases the controls before they are hidden, so none goes out of view while still held.
        ResetInputElements();
        foreach (KrUIVirtualInput control in virtualInputs) control.SetActive(active: false, routeEnabled: true);
        activeInputElements = InputElement.Undefined;
        if (Tilt) Tilt.SetActive(active: false, routeEnabled: true);
    }

    /// <summary>What a hook finds or takes brings no control back into a view that the player has cleared.</summary>
    private bool MayAppear => virtualInputsActive || !isViewCleared;

    /// <summary>What they are for may be gone in another machine or state. Where it isn't, a hook shows them again.</summary>
    private void HideActions()
    {
        vInputSpecialAction.SetActive(active: false, routeEnabled: true);
        if (sliderHorizontal) sliderHorizontal.SetActive(active: false, routeEnabled: true);
    }

    /// <summary>
    /// Measured from the stick's place: with the stick's X at minus StickMargin the button stands
    /// at -500, and with the stick 100 further left at -600. The height stays 430.
    /// </summary>
    private static readonly Vector2 ActionBesideStick = new(-500, 430);
    private static readonly Vector2 ActionOverPedals = new(-584, 596);

    /// <summary>The button beside the right stick: it takes loads up and lets them go.</summary>
    public void SetupSpecialActionButton(bool setActive, bool setEnabled, KrMachineCategory machineCategory)
    {
        bool isShown = setActive && MayAppear;
        if (!isShown && !vInputSpecialAction.Object.ActiveSelf) return; // a drill that holds a pipe asks in every frame
        if (isShown && vInputSpecialAction.imgIcon)
            vInputSpecialAction.imgIcon.Sprite = KrUIManager.GetIcon(
                machineCategory == KrMachineCategory.ForkLift ? KrSprite.x88_Icons_Forklift : KrSprite.x88_Icons_Hook);
        // Where the stick makes room for the lever of a track, the button moves with it.
        Vector2 besideStick = ActionBesideStick + new Vector2(rightStick.rTrans.AnchoredPosition.X + StickMargin, 0);
        // Looks at whether the brake is shown at this moment, so the scheme must be set up before
        // this is called.
        vInputSpecialAction.rTrans.AnchoredPosition = vInputBrake.Object.ActiveSelf ? ActionOverPedals : besideStick;
        // Showing and enabling are separate: the button can be visible and yet disabled.
        vInputSpecialAction.SetActive(isShown, routeEnabled: false);
        vInputSpecialAction.SetEnabled(setEnabled);
        layout.Arrange();
    }

    /// <summary>The lever that turns what hangs on a hook.</summary>
    public void SetupHorizontalSlider(bool setActive, bool setEnabled)
    {
        if (!sliderHorizontal) return;
        sliderHorizontal.SetIcons(IconType.Hook_Rotate_Left_Right);
        sliderHorizontal.SetActive(setActive && MayAppear, routeEnabled: false);
        sliderHorizontal.SetEnabled(setEnabled);
        layout.Arrange();
    }

    /// <summary>Hides all controls but the sticks that move a free camera.</summary>
    public void SetupFPSCameraControl()
    {
        // Must come first, as it also clears activeInputElements, which is then set to the
        // camera's controls.
        DeactivateControls();
        speedDisplay.SetActive(false);
        activeInputElements = FreeCamera;
        SetActive(FreeCamera, active: true);
    }

    /// <summary>Shows on the sticks that an axis has no effect now.</summary>
    public void BlockAxis(string axisName, bool block)
    {
        BlockAxisPositive(axisName, block);
        BlockAxisNegative(axisName, block);
    }

    public void BlockAxisPositive(string axisName, bool block)
    {
        // Every stick is told, as this method doesn't know which of them carries the axis. The
        // additional one is left out on consoles.
        rightStick.BlockAxisPositive(axisName, block);
        leftStick.BlockAxisPositive(axisName, block);
        if (additionalStick && !KrAdministration.IsConsole) additionalStick.BlockAxisPositive(axisName, block);
    }

    public void BlockAxisNegative(string axisName, bool block)
    {
        rightStick.BlockAxisNegative(axisName, block);
        leftStick.BlockAxisNegative(axisName, block);
        if (additionalStick && !KrAdministration.IsConsole) additionalStick.BlockAxisNegative(axisName, block);
    }

    /// <summary>Hides what a car doesn't need to tell: it has no work to do, so it always drives.</summary>
    public KrUIAnimationControl? civilVehicleAnimationControl;

    public void ActivateCivilAnimation(bool state)
    {
        KrUIAnimation.State wanted = state ? KrUIAnimation.State.Highlight : KrUIAnimation.State.Disabled;
        if (civilVehicleAnimationControl) civilVehicleAnimationControl.StartAnimation(wanted, instant: true);
    }

    public static void NameMachine(KrMachine machine)
    {
        // Does nothing while there is no HUD.
        if (Instance) Instance.machineIcon.Show(machine, machine.currentMachineState);
    }

    /// <summary>
    /// Takes the state from args.newState for icon and schemes, so neither depends on whether the
    /// machine has already stored it.
    /// </summary>
    public void OnMachineModeSwitched(KrMachineModeSwitchedArgs args)
    {
        updateCounter = 0;
        if (KrUIWindowController.ActiveQuickSelectionType() == KrUIQuickSelection.QuickSelectionType.Camera)
            KrUIWindowController.CloseQuickSelection(); // its views belong to the old state
        machineIcon.Show(args.machine, args.newState);
        if (PlayersHand.IsAtScreen) ControlIcons.CrossChanged.Invoke(); // the same lever looks different there
        ActivateCivilAnimation(args.machine.data.machineClass == KrMachine.MachineClass.Civil);
        // Icon and civil animation are up to date even for a machine without controls; only the
        // rest needs a container.
        if (args.machine.inputContainer is not { } container) return;
        SetupControls(args.newState, container);
        AddTowedControls(args.machine, args.newState);
        args.machine.ShowActions();
    }

    public void OnMachineConnected(KrMachineConnectedArgs args)
    {
        // Couplings of machines that are not active, or with a towed machine that has no controls,
        // change nothing here.
        if (!args.activeMachine.IsActive || args.passiveMachine.inputContainer is not { } towed) return;
        KrUIVirtualInputScheme scheme = towed.GetInputScheme(args.activeMachine.currentMachineState);
        // True means just coupled, false uncoupled. The machine's own controls are not rebuilt, so
        // a lever in use is not reset.
        if (args.connectionState) AddInputScheme(scheme);
        else SubtractInputScheme(scheme);
        machineIcon.Show(args.activeMachine, args.activeMachine.currentMachineState);
    }
}
