using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// Drills by the keyboard: sets casings with the rig's own hook, takes them with the drive, presses them down and bores them empty.
/// </summary>
public sealed class DrillDriver(KrMachine machine, Action step) : CraneDriver(machine, step, "House")
{
    /// <summary>Metres by which the auger goes before the casing's teeth, and by which drive and auger clear a casing.</summary>
    private const float Ahead = 0.25f, Clear = 0.35f;

    private readonly KrDrillingPipeConnecterComponent clamp = machine.drillingPipeConnectorComponents[0];

    public KrDrillingComponent Auger { get; } = machine.GetInChildren<KrDrillingComponent>()!;

    /// <summary>Where a casing is held.</summary>
    public Vector3 Drive => clamp.ConnectionPointTriggerWorld;

    public bool HasCasing => clamp.HasConnectedCargo;

    private float Tip => Auger.WorldTerrainCheckPosition.Y;

    /// <summary>The hook has one distance from the rig's middle.</summary>
    protected override void Reach(float metres, float seconds) { }

    /// <summary>Sets the hooked casing upright into a slot on the ground, which pulls it into its place.</summary>
    public bool SetInto(Vector3 spot, KrCargoObject casing)
    {
        Hoist(HookPosition.Y + spot.Y + 0.5f - Foot(casing));
        GoOver(spot);
        for (double end = Clock.UnscaledNow + 8; Clock.UnscaledNow < end && Foot(casing) > spot.Y + 0.08f;) HoldFor(KeyCode.F, 1);
        Hold(KeyCode.F, false);
        Rest(1.5f);
        Tap(KeyCode.Space);
        Rest(0.5f);
        return !IsLoaded;
    }

    private static float Foot(KrCargoObject casing) => casing.Transform.ToWorldPoint(new(0, 0, -casing.cargoTrigger!.Size.Z / 2)).Y;

    private static float Top(KrCargoObject casing) => casing.Transform.ToWorldPoint(new(0, 0, casing.cargoTrigger!.Size.Z / 2)).Y;

    /// <summary>Raises the auger and the drive as far as they go.</summary>
    public void RaiseAll()
    {
        KrMovementComponent auger = Part("Auger"), drive = Part("Rotary");
        for (double end = Clock.UnscaledNow + 150; Clock.UnscaledNow < end && (auger.state > 0.01f || drive.state > 0.01f); Step())
        {
            Hold(KeyCode.W, auger.state > 0.01f);
            Hold(KeyCode.UpArrow, drive.state > 0.01f);
        }
        Hold(KeyCode.W, false);
        Hold(KeyCode.UpArrow, false);
        Step();
    }

    /// <summary>Swings the drive over a place.</summary>
    public void SwingOver(Vector3 place)
    {
        for (int i = 0; i < 3; i++)
        {
            Move(40, new Control(KeyCode.D, KeyCode.A, () => Wrapped(HeadingOf(place) - HeadingOf(Drive)) * 3));
            Rest(1); // it runs on a little
        }
    }

    private float HeadingOf(Vector3 place) => Degrees(MathF.Atan2(place.X - Middle.Position.X, place.Z - Middle.Position.Z));

    /// <summary>What a player sees of the drive over a casing: from its top to the drive, and how full the auger is.</summary>
    public string Describe(KrCargoObject casing) => $"drive {Drive - (casing.Transform.Position with { Y = Top(casing) }):0.00} m from the "
        + $"casing's top, tip {Tip - Foot(casing):0.00} m over its foot, auger {Auger.CurrentFillAmount:0.0} m³";

    /// <summary>Lowers the drive onto a standing casing and takes it.</summary>
    public bool Take(KrCargoObject casing)
    {
        for (double end = Clock.UnscaledNow + 20; Clock.UnscaledNow < end && !casing.IsTriggered;) HoldFor(KeyCode.DownArrow, 1);
        Hold(KeyCode.DownArrow, false);
        Rest(0.3f);
        Tap(KeyCode.Space);
        Rest(2);
        return HasCasing;
    }

    /// <summary>Bores until something is so, or until the auger is full.</summary>
    public void Drill(Func<bool> isDone, float seconds)
    {
        for (double end = Clock.UnscaledNow + seconds; Clock.UnscaledNow < end && HasCasing && !isDone() && !Auger.MaxFillStateReached;
            Step())
        {
            KrCargoObject casing = clamp.ConnectedCargo!;
            bool isAhead = Tip < Foot(casing) - Ahead;
            Hold(KeyCode.S, !isAhead);
            Hold(KeyCode.DownArrow, isAhead);
        }
        Hold(KeyCode.S, false);
        Hold(KeyCode.DownArrow, false);
        Step();
    }

    /// <summary>The auger hangs over a casing, so that the rig can swing.</summary>
    public bool IsClearOf(KrCargoObject casing) => Tip > Top(casing) + Clear;

    private void HoldFor(KeyCode key, int frames)
    {
        Hold(key, true);
        for (int i = 0; i < frames; i++) Step();
    }
}
