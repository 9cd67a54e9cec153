using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>The controls on the screen as small pictures in texts, for whoever moves them with the mouse.</summary>
internal static class ScreenControlIcons
{
    private const float Height = 44, Middle = Height / 2, Big = 20, Small = 9;

    /// <summary>Degrees clockwise from up.</summary>
    private const float UP = 0, DOWN = 180;

    /// <param name="control">As texts write it: the lever, and the way in which it is pushed.</param>
    /// <returns>Null for what is no lever or pedal.</returns>
    public static Sprite? Find(string control) => control switch
    {
        "Accelerate" => HasTracks ? Tracks(control, UP, UP) : Pedal(control, "x88_Icons_Accelerate"),
        "Brake" => HasTracks ? Tracks(control, DOWN, DOWN) : Pedal(control, "x88_Icons_Brake"),
        "LeftLeft" when Drives => HasTracks ? Tracks(control, DOWN, UP) : Pedal("SteerLeft", "x64_Inputs_RotateLeft"),
        "LeftRight" when Drives => HasTracks ? Tracks(control, UP, DOWN) : Pedal("SteerRight", "x64_Inputs_RotateRight"),
        "LeftUp" or "LeftDown" or "LeftLeft" or "LeftRight" => Stick(control, isRight: false),
        "RightUp" or "RightDown" or "RightLeft" or "RightRight" or "RearUp" or "RearDown" => Stick(control, isRight: true),
        "LeverUp" or "LeverDown" => Slider(control, new(12, 1, 20, Height - 2)),
        "LoadLeft" or "LoadRight" => Slider(control, new(1, 12, Height - 2, 20)),
        _ => null,
    };

    private static KrMachine? Machine => KrMachineManager.Instance ? KrMachineManager.CurrentMachine : null;

    /// <summary>The left stick is only there at work.</summary>
    private static bool Drives => Machine is var machine && machine && machine.currentMachineState == KrMachineState.Drive;

    /// <summary>Each has a lever of its own.</summary>
    private static bool HasTracks => Machine is var machine && machine && machine.driveType == KrMachineDriveType.Track;

    /// <param name="left">Degrees to which the left lever is pushed, clockwise from up.</param>
    /// <param name="right">The same for the right one.</param>
    private static Sprite Tracks(string control, float left, float right) => Sprite.Drawn("screen_tracks" + control, 56, Height, pen =>
    {
        pen.Fill(new(1, 1, 25, Height - 2), Palette.Text, 10);
        pen.Fill(new(30, 1, 25, Height - 2), Palette.Text, 10);
        GamepadIcons.Arrow(pen, 13.5f, Middle, left, Palette.OnYellow);
        GamepadIcons.Arrow(pen, 42.5f, Middle, right, Palette.OnYellow);
    });

    private static Sprite Pedal(string name, string icon) => Sprite.Drawn("screen_" + name, Height, Height, pen =>
    {
        pen.Disc(Middle, Middle, Big, Palette.Text);
        pen.Icon(Icons.Find(icon), Middle, Middle, 1.5f * Big, Palette.OnYellow);
    });

    /// <summary>Both sticks as they lie on the screen, the one that is meant large and with its arrow.</summary>
    private static Sprite Stick(string control, bool isRight)
    {
        const float Width = 2 * Big + 2 * Small + 8;
        float big = isRight ? Width - Big - 1 : Big + 1, small = isRight ? Small + 1 : Width - Small - 1;
        return Sprite.Drawn("screen_" + control, Width, Height, pen =>
        {
            pen.Disc(big, Middle, Big, Palette.Text);
            pen.Ring(small, Middle, Small, 3, Palette.Text);
            GamepadIcons.Arrow(pen, big, Middle, TurnOf(control), Palette.OnYellow);
        });
    }

    private static Sprite Slider(string control, Area track) => Sprite.Drawn("screen_" + control, Height, Height, pen =>
    {
        pen.Fill(track, Palette.Text, 10);
        GamepadIcons.Arrow(pen, Middle, Middle, TurnOf(control), Palette.OnYellow);
    });

    /// <summary>Degrees clockwise from up.</summary>
    private static float TurnOf(string control) => control.EndsWith("Up", StringComparison.Ordinal) ? UP
        : control.EndsWith("Down", StringComparison.Ordinal) ? DOWN : control.EndsWith("Left", StringComparison.Ordinal) ? 270 : 90;
}
