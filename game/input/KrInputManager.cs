using System.Collections;
using static Kr.KrAdministration;

namespace Kr;

/// <summary>Brings all that the player does to the game: axes and buttons by name, pushes of gamepad buttons, gestures.</summary>
public partial class KrInputManager : KrManager<KrInputManager>
{
    [Flags]
    public enum InputBehaviourType
    {
        None = 0,

        /// <summary>Controls on the screen and the tilted device.</summary>
        Touch = 1,
        Keyboard = 2,
        Controller = 4,
        TouchAndKeyBoard = Touch | Keyboard,
        TouchAndController = Touch | Controller,
        KeyboardAndController = Keyboard | Controller,
        All = Touch | Keyboard | Controller,
    }

    /// <summary>Resets the machine at once; in a development build only.</summary>
    public KeyCode inputResetMachine = KeyCode.Backspace;

    /// <summary>Lets the machine work, or drive again.</summary>
    public KeyCode inputToggleMachineState = KeyCode.Tab;

    /// <summary>While set, controls on the screen have no effect.</summary>
    [Unused] public bool deactiveInputs;

    // Answers where a game has no input manager, as in a test of a machine.
    private static readonly KrCombinedInputBehaviour noInput = new(InputBehaviourType.Touch);

    private readonly KrCombinedInputBehaviour activeInputBehaviour = new(InputBehaviourType.Touch);

    /// <summary>All devices in one. Everybody reads axes and buttons here, and controls on the screen write them.</summary>
    public static KrInputBehaviour VirtualInput => Sources;

    internal static KrCombinedInputBehaviour Sources => Instance ? Instance.activeInputBehaviour : noInput;

    public static bool IsControllerActive => InputBehaviourContains(InputBehaviourType.Controller);

    [Unused] public static bool IsKeyboardActive => InputBehaviourContains(InputBehaviourType.Keyboard);

    [Unused] public static bool IsTouchActive => InputBehaviourContains(InputBehaviourType.Touch);

    /// <summary>Any of the given kinds of devices takes part.</summary>
    public static bool InputBehaviourContains(InputBehaviourType type) => (Sources.RegisteredBehaviourTypes & type) != 0;

    /// <summary>
    /// Gamepad buttons are not reported while the game loads, shows a film or waits for any button because the gamepad was lost.
    /// </summary>
    public static bool BlockNativeInputs => GameLoading || IsInFlight || UI.KrXBoxControllerEngagement.isOpen;

    /// <summary>How far a stick must be pushed to count: none comes quite back to its middle.</summary>
    private const float Pushed = 0.15f;

    /// <summary>All that drives or works. The steering wheel is missing: a device that steers by its tilt is never quite level.</summary>
    private static readonly string[] workAxes =
    [
        InputData.AXIS_THROTTLE, InputData.AXIS_TRACK_LEFT, InputData.AXIS_TRACK_RIGHT,
        InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL, InputData.AXIS_THUMBSTICKLEFT_VERTICAL,
        InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL, InputData.AXIS_THUMBSTICKRIGHT_VERTICAL,
        InputData.AXIS_DPAD_HORIZONTAL, InputData.AXIS_DPAD_VERTICAL,
    ];

    /// <summary>The player holds a control with which machines drive or work.</summary>
    public static bool IsPlayerAtWork
    {
        get
        {
            foreach (string axis in workAxes) if (MathF.Abs(Sources.GetAxis(axis)) > Pushed) return true;
            return IsActionHeld;
        }
    }

    /// <summary>The button that also presses what is selected in a window.</summary>
    public static bool IsActionHeld => Sources.GetButton(InputData.BUTTON_A);

    /// <summary>Where the mouse or the first finger is, in pixels from the lower left corner.</summary>
    [Unused] public static Vector2 InputPosition => Touches.All.Count > 0 ? Touches.All[0].Position : Mouse.Position;

    public static Vector3 Acceleration => Accelerometer.Value;

    public override IEnumerator Init()
    {
        activeInputBehaviour.AddBehaviourType(InputBehaviourType.Keyboard);
        SetupGestures();
        if (!EventSystem.Current) Log.Info("The interface's event system is still missing.");
        if (!tiltInput) tiltInput = new SceneObject("Tilt", Object).Add<KrTiltInput>(static tilt => tilt.axisName = InputData.AXIS_STEER);
        filterX.NextStep(0, Acceleration.X);
        filterZ.NextStep(0, Acceleration.Z);
        StartRoutine(ScanForGamepads());
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        RegisterForUpdateEvent(OnUpdateManager);
        tiltInput!.Init();
        OnButtonALongpress += menus.OnLongPressA;
        yield return null;
    }

    public override IEnumerator Stop()
    {
        OnButtonALongpress -= menus.OnLongPressA;
        UnregisterFromUpdateEvent(OnUpdateManager);
        tiltInput!.Stop();
        yield return null;
    }

    private void OnUpdateManager()
    {
        pointers.Update();
        activeInputBehaviour.UpdateModule();
        owners.Update(activeInputBehaviour);
        WelcomeUsedGamepad();
        MissLostGamepad();
        RaisePushEvents();
        menus.Update();
        filterZ.NextStep(Clock.Delta, Acceleration.Z);
        filterX.NextStep(Clock.Delta, Acceleration.X);
    }
}
