using Kr.UI;

namespace Kr;

/// <summary>
/// Brings mouse, fingers, keys and gamepad to the interface. The whole program is either in mouse mode or in gamepad mode, as the player
/// uses them. Buttons act when they are let go, and light up while they are held.
/// </summary>
public sealed class KrStandaloneInput : StandardInputModule
{
    private SceneObject? selectedElementOnDown;
    private Vector2 lastMousePos;

    /// <summary>False while the player uses a gamepad: then the mouse presses nothing.</summary>
    public static bool UseMouseModule { get; private set; } = true;

    [Unused] public static void SetMouseModuleActive(bool value) => UseMouseModule = value;

    [Unused] public SceneObject? GetCurrentFocusedElement => FocusedByMouse == null ? null : FocusedByMouse;

    public override void UpdateModule()
    {
        KrInputManager.SeeForeground();
        KrUIManager.ChooseWhatNavigates();
        CheckInputModeChange();
    }

    /// <summary>Follows the player from one device to the other, and tells everybody.</summary>
    public void CheckInputModeChange()
    {
        if (!KrInputManager.Instance) return;
        bool hasMoved = Mouse.Position != lastMousePos;
        lastMousePos = Mouse.Position;
        bool wantsMouse = WantsMouse(hasMoved);
        if (wantsMouse == UseMouseModule) return;
        if (!wantsMouse) LeaveFocusedElement();
        UseMouseModule = wantsMouse;
        KrEvents.InputModeChanged.Fire(this, new KrInputModeChangedArgs(!wantsMouse));
    }

    private static bool WantsMouse(bool hasMoved)
    {
        if (KrControllerInputBehaviour.ConnectedDeviceID.Length == 0) return true;
        bool usesPad = KrInputManager.VirtualInput is KrCombinedInputBehaviour devices && devices.AnyButtonDownOnController();
        return UseMouseModule ? !usesPad : hasMoved || Buttons.AnyWentDown && !usesPad;
    }

    private void LeaveFocusedElement()
    {
        PointerEvent mouse = Pointer(PointerEvent.Mouse);
        Hover(mouse, null);
        FocusedByMouse = null;
    }

    /// <summary>Keys and sticks drive the machine now, whatever was clicked last.</summary>
    private static bool IsDriving => KrAdministration.GameRunning && !KrUIWindowController.IsAnyWindowOpen
        && !KrUIWindowController.IsContextMenuOpen() && !KrUIWindowController.IsQuickSelectionActive();

    private static bool IsBlocked => KrInputManager.BlockNativeInputs || IsDriving;

    protected override Vector2 GetRawMoveVector() => IsBlocked ? Vector2.Zero : base.GetRawMoveVector();

    protected override bool StepByTab() => !IsBlocked && base.StepByTab();

    protected override void ProcessMouseEvent()
    {
        if (UseMouseModule) base.ProcessMouseEvent();
    }

    protected override bool SendSubmitEventToSelectedObject()
    {
        SceneObject? selected = System.Selected;
        if (IsBlocked) return false;
        if (selected == null) return base.SendSubmitEventToSelectedObject();
        if (NavigationKeys.SubmitWentDown || NavigationKeys.CancelWentDown)
        {
            selectedElementOnDown = selected;
            if (selected.Get<KrUIAnimationControl>() is { CurrentState: not KrUIAnimation.State.Disabled } look)
                look.StartAnimation(KrUIAnimation.State.Highlight, instant: true);
        }
        if (!NavigationKeys.SubmitWentUp && !NavigationKeys.CancelWentUp) return false;
        bool isSame = selectedElementOnDown == selected;
        selectedElementOnDown = null;
        if (!isSame) return false;
        bool isUsed = NavigationKeys.SubmitWentUp ? Submit() : Cancel();
        if (selected.Get<KrUIAnimationControl>() is { CurrentState: KrUIAnimation.State.Highlight } held)
            held.StartAnimation(KrUIAnimation.State.Default, instant: true);
        return isUsed;
    }
}
