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

    /// <summary>Metres by which a hook that is caught has to rise before it goes on.</summary>
    private const float ToGoOn = 2;

    /// <summary>Seconds for which the crane pushes and the hook stands still before it counts as caught, and metres per second.</summary>
    private const float CaughtAfter = 1.5f, StandsStill = 0.05f;

    /// <summary>The share of its way within which a part is at its end, where pushing does nothing.</summary>
    private const float AtEnd = 0.03f;

    private KrMovementComponent[]? movers;
    private KrHookBar? ground;
    private int holdsHook;

    /// <summary>The height at which the empty hook was caught on a roof or the like, until it hangs well above.</summary>
    private float? caughtAt;
    private float pushedFor;

    /// <summary>The empty hook is caught on something, and the crane takes it no further before it has been lifted.</summary>
    public bool NeedsLift => caughtAt is not null;

    /// <summary>All that moves the hook, but for its winch.</summary>
    private KrMovementComponent[] Movers => movers ??=
        [.. machine.machineComponents.OfType<KrMovementComponent>().Where(static part => !part.isStabilizer)];

    /// <summary>The winch stops by itself. A boom would take the hook down through a standing load, or a truck's bed.</summary>
    private void StayAbove()
    {
        ground ??= new KrHookBar(Movers);
        ground.Watch(HasConnectedCargo ? IsRopeSlack : IsInSomething, speed.Y < -Sinks);
        LookWhetherCaught();
    }

    private void LookWhetherCaught()
    {
        bool isPushed = Array.Exists(Movers, static part => part.Push != 0 && !part.IsAutoMoving && !part.IsHeldBack
            && (part.Swings || part.state is > AtEnd and < 1 - AtEnd));
        pushedFor = isPushed && speed.Length() < StandsStill ? pushedFor + Clock.Step : 0;
        if (HasConnectedCargo || HasMarked || Transform.Position.Y > caughtAt + ToGoOn) caughtAt = null;
        else if (pushedFor > CaughtAfter) caughtAt = Transform.Position.Y;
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
