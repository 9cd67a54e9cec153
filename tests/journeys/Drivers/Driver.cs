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

    /// <summary>A part that has moved less than this for so many seconds is at its end, or something holds it.</summary>
    private const float Noticeable = 0.3f, Patience = 0.8f;

    /// <summary>Two keys that move a part to and fro.</summary>
    /// <param name="Missing">How far the part still has to go; below 0 when <paramref name="Less"/> leads there.</param>
    protected readonly record struct Control(KeyCode More, KeyCode Less, Func<float> Missing);

    protected KrMachine Machine => machine;

    protected void Step() => step();

    /// <summary>Touches nothing for a while.</summary>
    public void Rest(float seconds)
    {
        for (double end = Clock.UnscaledNow + seconds; Clock.UnscaledNow < end;) step();
    }

    /// <summary>Presses a key once.</summary>
    public void Tap(KeyCode key)
    {
        Hold(key, true);
        for (int i = 0; i < 3; i++) Step();
        Hold(key, false);
        for (int i = 0; i < 3; i++) Step();
    }

    protected KrMovementComponent Part(string name) =>
        machine.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);

    /// <summary>Moves parts all at once until each has come to its goal or goes no further, or the time is over.</summary>
    protected virtual void Move(float seconds, params Control[] controls)
    {
        double end = Clock.UnscaledNow + seconds; // a window may stop the game meanwhile
        var last = new float[controls.Length];
        var still = new double[controls.Length];
        Array.Fill(still, Clock.UnscaledNow);
        for (bool isThere = false; !isThere && Clock.UnscaledNow < end; step())
        {
            isThere = true;
            for (int i = 0; i < controls.Length; i++)
            {
                float missing = controls[i].Missing();
                if (MathF.Abs(missing - last[i]) > Noticeable)
                {
                    last[i] = missing;
                    still[i] = Clock.UnscaledNow;
                }
                if (MathF.Abs(missing) > Tolerance && Clock.UnscaledNow < still[i] + Patience) isThere = false;
                Hold(controls[i], MathF.Abs(missing) > LetGoWithin ? MathF.Sign(missing) : 0);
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

    /// <summary>Takes the hands off pedals and steering.</summary>
    public void LetGo()
    {
        foreach (KeyCode key in (ReadOnlySpan<KeyCode>)[KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D]) Hold(key, false);
    }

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
