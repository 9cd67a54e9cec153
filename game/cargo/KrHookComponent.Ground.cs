namespace Kr.MachineSystem;

// What lies below the hook holds it up, whichever part of the crane lets it down.
public partial class KrHookComponent
{
    /// <summary>Metres per second below which the hook only swings.</summary>
    private const float Sinks = 0.02f;

    /// <summary>
    /// Where the folded crane lies, as seen from the machine. The hook hangs between frame and bed there, and has to come out.
    /// </summary>
    public Bounds foldingRoom;

    private KrHookBar? ground;
    private KrCaughtHook? empty;
    private KrMovementComponent[]? movers;
    private int holdsHook;

    /// <summary>The empty hook is caught on something, and the crane takes it no further before it has been lifted.</summary>
    public bool NeedsLift => empty is { IsCaught: true };

    /// <summary>All that moves the hook, except for its winch.</summary>
    private KrMovementComponent[] Movers => movers ??=
        [.. machine.machineComponents.OfType<KrMovementComponent>().Where(static part => !part.isStabilizer)];

    /// <summary>Another arm may be coupled by the next time, or the hook itself to another machine.</summary>
    private void ForgetMovers()
    {
        movers = null;
        winch = null;
        ground = null;
        empty = null;
    }

    /// <summary>The winch stops by itself. A boom would take the hook down through a standing load, or a truck's bed.</summary>
    private void StayAbove()
    {
        ground ??= new KrHookBar(Movers);
        ground.Watch(HasConnectedCargo ? IsRopeSlack : IsInSomething, speed.Y < -Sinks);
    }

    private void LookWhetherCaught()
    {
        empty ??= new KrCaughtHook(Movers);
        empty.Watch(HasConnectedCargo || HasMarked ? null : Transform.Position, speed.Length());
    }

    /// <summary>An empty hook has come into something from above.</summary>
    private bool IsInSomething
    {
        get
        {
            if (foldingRoom.Contains(machine.MainTransform!.ToLocalPoint(Transform.Position))) return false;
            float height = Transform.Position.Y - Transform.ToWorldPoint(jointAnchorOffset).Y;
            return height > 0 && Physics.Raycast(Transform.Position, -Vector3.UnitY, out _, height, holdsHook, TriggerQuery.Ignore);
        }
    }
}
