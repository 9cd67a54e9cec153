using System.Numerics;

namespace Kr.Engine;

/// <summary>A gamepad whose buttons the player has arranged, as far as it walks through an interface.</summary>
public interface IArrangedPad
{
    /// <summary>Stick and cross together, up is positive.</summary>
    Vector2 Direction { get; }

    bool SubmitWentDown { get; }

    bool SubmitWentUp { get; }

    bool CancelWentDown { get; }

    bool CancelWentUp { get; }
}

/// <summary>The keys and gamepad buttons that walk through an interface.</summary>
public static class NavigationKeys
{
    private const int PadInHand = 1;

    public static bool SubmitWentDown => Buttons.WentDown(KeyCode.Return) || Buttons.WentDown(KeyCode.KeypadEnter) || PadWentDown(0);

    public static bool SubmitWentUp => Buttons.WentUp(KeyCode.Return) || Buttons.WentUp(KeyCode.KeypadEnter) || PadWentUp(0);

    public static bool CancelWentDown => Buttons.WentDown(KeyCode.Escape) || PadWentDown(1);

    public static bool CancelWentUp => Buttons.WentUp(KeyCode.Escape) || PadWentUp(1);

    public static Vector2 Direction => Vector2.Clamp(Arrows + Sticks, -Vector2.One, Vector2.One);

    /// <summary>Takes the place of the usual layout; null while that is right.</summary>
    public static IArrangedPad? ArrangedPad { get; set; }

    /// <summary>The gamepad's cross has another use now, to the sides or up and down.</summary>
    public static bool SkipsPadAcross { get; set; }

    public static bool SkipsPadUp { get; set; }

    /// <summary>The gamepad's stick is pushed for something else now.</summary>
    public static bool SkipsPadStick { get; set; }

    /// <summary>The device that the present move or submit comes from.</summary>
    public static UsedDevice Device =>
        Sticks.LengthSquared() > 0.1f || PadWentDown(0) || PadWentUp(0) ? UsedDevice.Gamepad : UsedDevice.Keyboard;

    private static Vector2 Arrows => new(Axis(KeyCode.LeftArrow, KeyCode.RightArrow), Axis(KeyCode.DownArrow, KeyCode.UpArrow));

    private static Vector2 Sticks
    {
        get
        {
            if (ArrangedPad is { } arranged) return arranged.Direction;
            Vector2 direction = SkipsPadStick ? default : new(Gamepads.Axis(PadInHand, 0), -Gamepads.Axis(PadInHand, 1));
            if (!SkipsPadAcross) direction.X += Gamepads.Axis(PadInHand, 5);
            if (!SkipsPadUp) direction.Y += Gamepads.Axis(PadInHand, 6);
            return direction;
        }
    }

    private static float Axis(KeyCode low, KeyCode high) => (Buttons.IsHeld(high) ? 1 : 0) - (Buttons.IsHeld(low) ? 1 : 0);

    private static bool PadWentDown(int button)
    {
        if (ArrangedPad is { } arranged) return button == 0 ? arranged.SubmitWentDown : arranged.CancelWentDown;
        return Buttons.WentDown(Gamepads.Code(PadInHand, button));
    }

    private static bool PadWentUp(int button)
    {
        if (ArrangedPad is { } arranged) return button == 0 ? arranged.SubmitWentUp : arranged.CancelWentUp;
        return Buttons.WentUp(Gamepads.Code(PadInHand, button));
    }
}
