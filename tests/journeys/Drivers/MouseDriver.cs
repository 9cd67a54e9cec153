/*
 * Works the two on-screen thumbsticks with a dragged mouse, as a player without keys would. Move
 * takes its ways one after the other: StickOf turns the way's first key into a stick and an axis,
 * and the stick is dragged until the way's error is nearly gone, has changed sign or time is up.
 * Each mouse change is followed by a call of step, so that the game sees it before the next one.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>Digs with nothing but the mouse on the sticks of the screen: one direction after the other.</summary>
internal sealed class MouseDriver(KrMachine machine, Action step) : ExcavatorDriver(machine, step)
{
    private readonly Action step = step;

    protected override void Move(float seconds, params (KrMovementComponent Part, KeyCode More, KeyCode Less, Func<float> Missing)[] ways)
    {
        foreach (var (_, more, _, missing) in ways)
        {
            float before = missing();
            if (MathF.Abs(before) < 2) continue;
            var (stick, way) = StickOf(more);
            Vector2 middle = stick.Object.UiRect.OnScreen.Center;
            Mouse.MoveTo(middle);
            step();
            Buttons.Press(KeyCode.MouseLeft);
            step();
            // The error's sign picks the side: W with -10 missing pulls the left stick along
            // -UnitY.
            Mouse.MoveTo(middle + way * MathF.Sign(before) * 0.16f * stick.Object.UiRect.OnScreen.Size.X);
            for (double end = Clock.Now + seconds; MathF.Sign(missing()) == MathF.Sign(before) && MathF.Abs(missing()) > 1 && Clock.Now < end;) step();
            Buttons.Release(KeyCode.MouseLeft);
            step();
        }
    }

    private static (KrUIVirtualThumbstick Stick, Vector2 Way) StickOf(KeyCode key) => key switch
    {
        KeyCode.W => (KrUIHUDController.Instance!.leftStick, Vector2.UnitY),
        KeyCode.D => (KrUIHUDController.Instance!.leftStick, Vector2.UnitX),
        KeyCode.UpArrow => (KrUIHUDController.Instance!.rightStick, Vector2.UnitY),
        _ => (KrUIHUDController.Instance!.rightStick, Vector2.UnitX),
    };
}
