using System.Numerics;

namespace Kr.Engine;

/// <summary>The keys and gamepad buttons that walk through an interface.</summary>
internal static class NavigationKeys
{
    public static bool SubmitWentDown => Buttons.WentDown(KeyCode.Return) || Buttons.WentDown(KeyCode.KeypadEnter) || PadWentDown(0);

    public static bool CancelWentDown => Buttons.WentDown(KeyCode.Escape) || PadWentDown(1);

    public static Vector2 Direction
    {
        get
        {
            var direction = new Vector2(Axis(KeyCode.LeftArrow, KeyCode.RightArrow), Axis(KeyCode.DownArrow, KeyCode.UpArrow));
            for (int pad = 1; pad <= Gamepads.MostPads; pad++)
            {
                if (Gamepads.Names[pad - 1].Length == 0) continue;
                direction += new Vector2(Gamepads.Axis(pad, 0) + Gamepads.Axis(pad, 5), Gamepads.Axis(pad, 6) - Gamepads.Axis(pad, 1));
            }
            return Vector2.Clamp(direction, -Vector2.One, Vector2.One);
        }
    }

    private static float Axis(KeyCode low, KeyCode high) => (Buttons.IsHeld(high) ? 1 : 0) - (Buttons.IsHeld(low) ? 1 : 0);

    private static bool PadWentDown(int button)
    {
        for (int pad = 1; pad <= Gamepads.MostPads; pad++) if (Buttons.WentDown(Gamepads.Code(pad, button))) return true;
        return false;
    }
}
