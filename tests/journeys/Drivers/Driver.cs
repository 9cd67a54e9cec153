using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// Operates a machine as its player does, only by keys, mouse and gamepad. Derive one for each kind of work: its methods say what
/// shall be reached, and press until it is.
/// </summary>
/// <param name="machine">The player must sit in it.</param>
/// <param name="step">Lets one frame pass.</param>
public abstract class Driver(KrMachine machine, Action step)
{
    /// <summary>Degrees or metres by which a part may miss its goal.</summary>
    protected const float Tolerance = 2;

    /// <summary>The same, within which its keys are let go.</summary>
    private const float LetGoWithin = 1;

    /// <summary>Two keys that move a part to and fro.</summary>
    /// <param name="Missing">How far the part still has to go; below 0 when <paramref name="Less"/> leads there.</param>
    protected readonly record struct Control(KeyCode More, KeyCode Less, Func<float> Missing);

    protected KrMachine Machine => machine;

    protected void Step() => step();

    /// <summary>Touches nothing for a while.</summary>
    protected void Rest(float seconds)
    {
        for (double end = Clock.UnscaledNow + seconds; Clock.UnscaledNow < end;) step();
    }

    protected KrMovementComponent Part(string name) =>
        machine.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);

    /// <summary>Moves parts all at once until each has come to its goal, or the time is over.</summary>
    protected virtual void Move(float seconds, params Control[] controls)
    {
        double end = Clock.UnscaledNow + seconds; // a window may stop the game meanwhile
        for (bool isThere = false; !isThere && Clock.UnscaledNow < end; step())
        {
            isThere = true;
            foreach (Control control in controls)
            {
                float missing = control.Missing();
                if (MathF.Abs(missing) > Tolerance) isThere = false;
                Hold(control, MathF.Abs(missing) > LetGoWithin ? MathF.Sign(missing) : 0);
            }
        }
        foreach (Control control in controls) Hold(control, 0);
    }

    /// <summary>Holds the key for a direction: 1, -1 or 0 for neither.</summary>
    private static void Hold(Control control, int direction)
    {
        Hold(control.More, direction > 0);
        Hold(control.Less, direction < 0);
    }

    protected static void Hold(KeyCode key, bool isHeld) => Hands.Hold(key, isHeld);

    protected static float Degrees(float radians) => float.RadiansToDegrees(radians);

    /// <summary>The same direction between -180 and 180 degrees.</summary>
    protected static float Wrapped(float degrees) => KrMovementComponent.WrapAngle(degrees);

    /// <summary>Degrees by which a part is raised above the forward axis of what carries it.</summary>
    protected static float Elevation(KrMovementComponent part)
    {
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, part.Transform.LocalRotation);
        return Degrees(MathF.Atan2(ahead.Y, ahead.Z));
    }
}
