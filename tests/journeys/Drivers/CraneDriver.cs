using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// Lifts with a crane by the keyboard: brings the hook over a place, lets it down, takes a load and sets it down elsewhere.
/// </summary>
/// <param name="slew">The part that turns the crane, the one that moves the hook out and in, and the key for out.</param>
public abstract class CraneDriver(KrMachine machine, Action step, string slew) : Driver(machine, step)
{
    /// <summary>Metres by which the hook may miss its place.</summary>
    protected virtual float Near => 0.07f;

    protected KrHookComponent Hook { get; } = machine.GetInChildren<KrHookComponent>()!;

    /// <summary>Where the hook would hang still.</summary>
    protected Transform Rope { get; } = machine.GetInChildren<KrHookMovementComponent>()!.Transform;

    public Vector3 HookPosition => Hook.Transform.Position;

    protected Transform Middle => Part(slew).Transform;

    /// <summary>A long boom turns while it is steep, for it would meet houses otherwise.</summary>
    protected virtual bool SwingsFirst => false;

    public bool IsLoaded => Hook.HasConnectedCargo;

    /// <summary>The keys that move the hook out and in, for a crane so heavy that it has to be moved by short touches in the end.</summary>
    protected virtual (KeyCode Out, KeyCode In)? Touches => null;

    /// <summary>Moves the hook out or in, until it is so far from the crane's axis.</summary>
    protected abstract void Reach(float metres, float seconds);

    /// <summary>Brings the hook over a place, and waits until it hangs still.</summary>
    public void GoOver(Vector3 place)
    {
        int mostTries = Touches is null ? 8 : 3;
        for (int i = 0; i < mostTries && Missing(place) > Near; i++)
        {
            Vector3 way = place - Middle.Position;
            float reach = new Vector2(way.X, way.Z).Length();
            if (SwingsFirst && reach > ReachNow) Slew(place, 60);
            Reach(reach, 40);
            Slew(place, 60);
            Rest(1);
        }
        if (Touches is var (outwards, inwards)) Nudge(place, outwards, inwards);
        Rest(1);
    }

    /// <summary>
    /// A large crane runs on when its levers are let go, so the last metre takes short touches. How far one leads shows after the first.
    /// </summary>
    private void Nudge(Vector3 place, KeyCode outwards, KeyCode inwards)
    {
        const int MostTouches = 16;
        const float Shortest = 0.04f, Longest = 0.8f;
        float[] metres = [1.5f, 1.5f]; // for a second of touching
        for (int i = 0; i < MostTouches && Missing(place) > Near; i++)
        {
            Vector2 missing = Aside(place);
            int way = MathF.Abs(missing.X) > MathF.Abs(missing.Y) ? 0 : 1;
            float seconds = Math.Clamp(MathF.Sqrt(MathF.Abs(missing[way]) / metres[way]), Shortest, Longest);
            KeyCode key = way == 0 ? missing.X > 0 ? KeyCode.D : KeyCode.A : missing.Y > 0 ? outwards : inwards;
            for (double end = Clock.UnscaledNow + seconds; Clock.UnscaledNow < end; Step()) Hold(key, true);
            Hold(key, false);
            Rest(1.2f);
            float moved = MathF.Abs(missing[way] - Aside(place)[way]);
            if (moved > 0.02f) metres[way] = moved / (seconds * seconds);
        }
    }

    /// <summary>Metres that the hook still has to go to the right and outwards.</summary>
    private Vector2 Aside(Vector3 place)
    {
        float reach = new Vector2(place.X - Middle.Position.X, place.Z - Middle.Position.Z).Length();
        return new(float.DegreesToRadians(Wrapped(Heading(place) - Heading(Rope.Position))) * ReachNow, reach - ReachNow);
    }

    private float ReachNow => new Vector2(Rope.Position.X - Middle.Position.X, Rope.Position.Z - Middle.Position.Z).Length();

    private float Missing(Vector3 place) => new Vector2(place.X - Rope.Position.X, place.Z - Rope.Position.Z).Length();

    private void Slew(Vector3 place, float seconds)
    {
        // A degree far out is much more than one near the crane: it turns until the hook is right to the centimetre.
        float each = MathF.Max(1, ReachNow / 3);
        Move(seconds, new Control(KeyCode.D, KeyCode.A, () => Wrapped(Heading(place) - Heading(Rope.Position)) * each));
    }

    private float Heading(Vector3 place) => Degrees(MathF.Atan2(place.X - Middle.Position.X, place.Z - Middle.Position.Z));

    /// <summary>Lets the hook down or pulls it up to a height in the world.</summary>
    public virtual void Hoist(float height, float seconds = 60)
    {
        const float Noticeable = 0.02f;
        const int Patience = 50; // frames, for a window may stop the game meanwhile
        double end = Clock.UnscaledNow + seconds;
        int way = MathF.Sign(height - Rope.Position.Y);
        KeyCode key = way > 0 ? KeyCode.R : KeyCode.F;
        float last = Rope.Position.Y;
        for (int still = 0; way * (height - Rope.Position.Y) > 0.02f && Clock.UnscaledNow < end && still < Patience; still++, Step())
        {
            Hold(key, true);
            if (MathF.Abs(Rope.Position.Y - last) < Noticeable) continue;
            last = Rope.Position.Y;
            still = 0;
        }
        Hold(key, false);
        Step();
    }

    /// <summary>On the long rope of a large crane a load swings for a while.</summary>
    private void AwaitStillness()
    {
        const float Still = 0.03f, Patience = 20;
        for (double end = Clock.UnscaledNow + Patience; Clock.UnscaledNow < end && Sway > Still;) Step();
    }

    private float Sway => new Vector2(HookPosition.X - Rope.Position.X, HookPosition.Z - Rope.Position.Z).Length();

    private void TurnLoad(KrCargoObject cargo, float heading)
    {
        const float Seconds = 20, Enough = 12;
        float Missing() => Wrapped(2 * (heading - cargo.Transform.Euler.Y)) / 2;
        if (MathF.Abs(Missing()) > Enough) Move(Seconds, new Control(KeyCode.Q, KeyCode.E, Missing));
    }

    /// <summary>Hooks a piece.</summary>
    public bool TakeUp(KrCargoObject cargo)
    {
        Vector3 mark = cargo.Transform.ToWorldPoint(cargo.triggerOffset);
        Hoist(MathF.Max(Rope.Position.Y, mark.Y + 1));
        GoOver(mark);
        Hoist(mark.Y + 0.35f);
        Rest(0.5f);
        const int MostTries = 5;
        for (int i = 1; i < MostTries && !Hook.HasUseForAction; i++)
        {
            Hoist(mark.Y + 3); // what it has just let go it finds again only from above
            GoOver(mark);
            Hoist(mark.Y + 0.35f - i * 0.2f);
        }
        Tap(KeyCode.Space);
        return IsLoaded;
    }

    /// <summary>Sets the load down so that its middle stands on a place.</summary>
    /// <param name="clear">Metres over the ground at which it travels.</param>
    /// <param name="heading">Degrees to which it is turned, either way round; null to leave it as it hangs.</param>
    public bool SetDown(Vector3 place, float clear, float? heading = null)
    {
        KrCargoObject cargo = Hook.ConnectedCargo!;
        float below = Rope.Position.Y - cargo.Transform.Position.Y;
        Hoist(place.Y + clear + below);
        GoOver(place);
        if (heading is float wanted) TurnLoad(cargo, wanted);
        Hoist(place.Y + below + 0.6f);
        Rest(4);
        AwaitStillness();
        Vector3 aside = (place - cargo.Transform.Position) with { Y = 0 };
        if (aside.Length() > 2 * Near) GoOver(Rope.Position + aside); // a heavy crane runs on a little
        Hoist(place.Y + below - 0.1f);
        Rest(1);
        Tap(KeyCode.Space);
        return !IsLoaded;
    }
}
