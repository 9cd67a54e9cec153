/*
 * Turns presses on a screen control into the player's input, as a named button or as an axis that
 * glides to a value. SetEnabled registers the button or axis, and pointer events then press and
 * release it. Only an axis needs frame updates, which move it for as long as it is pressed.
 */
namespace Kr.UI;

/// <summary>A pedal or button on the screen: it holds a button of the player's input, or pushes an axis while it is pressed.</summary>
public sealed class KrUIVirtualButton : KrUIVirtualInput, IPointerDownHook, IPointerUpHook
{
    public enum InputType { None = 0, Button = 1, Axis = 3 }

    public InputType inputType;
    public string buttonCode = "";
    public string axisName = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL;

    /// <summary>The value that a press moves the axis to, and the speed per second.</summary>
    public float targetValue = 1, responseSpeed = 3;

    public Image? imgButton, imgIcon;
    [Unused] public KrUIText? textLabel;
    public KrUIAnimationControlPointer? aniControl;

    /// <summary>
    /// The second flag stays false while no input type is set, so a later Init tries again.
    /// </summary>
    private bool isPressed, initialized;

    public override void Init()
    {
        if (initialized) return;
        if (inputType == InputType.None)
        {
            Log.Error("KrUIVirtualButton: No Input Type defined!", this);
            return;
        }
        if (aniControl) aniControl.Init();
        if (highlightAnimationControl) highlightAnimationControl.Init();
        initialized = true;
        if (inputType == InputType.Button && buttonCode.Length == 0) Log.Error($"ButtonCode not set for {Object.Name}", this);
    }

    public override void SetEnabled(bool enable)
    {
        Init();
        base.SetEnabled(enable);
        if (aniControl) aniControl.SetEnabled(enable);
        if (inputType == InputType.Button)
        {
            // The check lets a button be disabled that isn't registered at the time.
            if (enable) Input.RegisterButton(buttonCode);
            else if (Input.ButtonExists(buttonCode)) Input.UnregisterButton(buttonCode);
        }
        else if (enable)
        {
            Input.RegisterAxis(axisName);
            RegisterForUpdate(KrInputManager.Instance);
        }
        else
        {
            // Comes before the axis is unregistered, because releasing still writes a 0 to it.
            Reset(instant: true);
            Input.UnregisterAxis(axisName);
            UnregisterFromUpdate();
        }
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (inputType == InputType.Button) Input.PressButton(buttonCode);
        else isPressed = true;
    }

    public override void OnUpdate()
    {
        // With the default target 1 and speed 3, an axis at 0 arrives after a third of a second
        // and then stays there without overshooting.
        if (isPressed) Input.SetAxis(axisName, KrMath.MoveTowards(Input.GetAxis(axisName), targetValue, responseSpeed * Clock.Delta));
    }

    public void OnPointerUp(PointerEvent e) => Release();

    private void Release()
    {
        if (inputType == InputType.Button) Input.ReleaseButton(buttonCode);
        else
        {
            isPressed = false;
            // Drops to 0 at once; only the way to the target is gradual.
            Input.SetAxis(axisName, 0);
        }
    }

    public override void Reset(bool instant)
    {
        if (aniControl) aniControl.StartAnimation(KrUIAnimation.State.Default, instant: true);
        // Ends a press that is still held, so that the input doesn't stay pressed after a reset.
        Release();
    }
}
