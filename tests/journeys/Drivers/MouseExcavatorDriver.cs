/*
 * Digs by dragging the on-screen thumbsticks with the mouse, one control at a time. Move measures
 * what a control still misses, lets StickFor map its More key to a stick and an axis, then
 * presses, pulls and holds until the error is small or reversed. Step runs between the mouse
 * actions, and the button is released before the next control begins.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>Digs with nothing but the mouse on the sticks of the screen: one direction after the other.</summary>
public sealed class MouseExcavatorDriver(KrMachine machine, Action step) : ExcavatorDriver(machine, step)
{
    /// <summary>How far a stick is pulled, as a share of its width.</summary>
    private const float Pull = 0.16f;

    private static KrUIHUDController Hud => KrUIHUDController.Instance!;

    protected override void Move(float seconds, params Control[] controls)
    {
        foreach (Control control in controls)
        {
            float before = control.Missing();
            // An error below 2 isn't worth a pull; a pull that has begun goes on down to 1.
            if (MathF.Abs(before) < 2) continue;
            var (stick, direction) = StickFor(control.More);
            Rect place = stick.Object.UiRect.OnScreen;
            Mouse.MoveTo(place.Center);
            Step();
            Buttons.Press(KeyCode.MouseLeft);
            Step();
            Mouse.MoveTo(place.Center + direction * MathF.Sign(before) * Pull * place.Width);
            // The time limit starts anew for each control, so three controls may take three times
            // the seconds.
            double end = Clock.UnscaledNow + seconds;
            while (MathF.Sign(control.Missing()) == MathF.Sign(before) && MathF.Abs(control.Missing()) > 1 && Clock.UnscaledNow < end)
                Step();
            Buttons.Release(KeyCode.MouseLeft);
            Step();
        }
    }

    private static (KrUIVirtualThumbstick Stick, Vector2 Direction) StickFor(KeyCode key) => key switch
    {
        KeyCode.W => (Hud.leftStick, Vector2.UnitY),
        KeyCode.D => (Hud.leftStick, Vector2.UnitX),
        KeyCode.UpArrow => (Hud.rightStick, Vector2.UnitY),
        _ => (Hud.rightStick, Vector2.UnitX),
    };
}
