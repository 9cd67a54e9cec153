using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>
/// The hands of whoever operates a machine: they hold a key or, with a gamepad, what does the same there. So every driver can be played
/// with either.
/// </summary>
internal static class Hands
{
    private const int LeftShoulder = 4, RightShoulder = 5;

    private static readonly HashSet<KeyCode> held = [];

    /// <summary>The number of the gamepad in the player's hands; 0 while the keys are used.</summary>
    public static int Pad { get; set; }

    public static void Hold(KeyCode key, bool isHeld)
    {
        if (Pad == 0)
        {
            if (!isHeld) Buttons.Release(key); // also what was pressed in this very frame and isn't held yet
            else if (!Buttons.IsHeld(key)) Buttons.Press(key);
            return;
        }
        if (isHeld ? !held.Add(key) : !held.Remove(key)) return;
        bool isDriving = KrMachineManager.CurrentMachine!.currentMachineState == KrMachineState.Drive;
        Push(1, isDriving ? 0 : Sum(KeyCode.S, KeyCode.W));
        Push(0, Sum(KeyCode.D, KeyCode.A));
        bool hasRearLever = KrUIHUDController.PartOnRearLever;
        Push(4, hasRearLever ? 0 : Sum(KeyCode.DownArrow, KeyCode.UpArrow));
        Press(RightShoulder, hasRearLever && held.Contains(KeyCode.UpArrow));
        Press(LeftShoulder, hasRearLever && held.Contains(KeyCode.DownArrow));
        Push(3, Sum(KeyCode.RightArrow, KeyCode.LeftArrow));
        Push(6, Sum(KeyCode.R, KeyCode.F));
        Push(5, Sum(KeyCode.E, KeyCode.Q));
        Push(9, isDriving && held.Contains(KeyCode.W) ? 1 : 0);
        Push(8, isDriving && held.Contains(KeyCode.S) ? 1 : 0);
    }

    private static int Sum(KeyCode more, KeyCode less) => (held.Contains(more) ? 1 : 0) - (held.Contains(less) ? 1 : 0);

    private static void Press(int button, bool isHeld)
    {
        KeyCode code = Gamepads.Code(Pad, button);
        if (isHeld == Buttons.IsHeld(code)) return;
        if (isHeld) Buttons.Press(code);
        else Buttons.Release(code);
    }

    private static void Push(int axis, float value) => Gamepads.MoveAxis(Pad, axis, value);
}
