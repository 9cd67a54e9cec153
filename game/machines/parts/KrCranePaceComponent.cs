namespace Kr.MachineSystem;

/// <summary>
/// Lets a tower crane hurry while its hook is far from where it has to go, and come there gently: a hook that passes its piece at full
/// speed is metres beyond before the driver has let go of the lever.
/// </summary>
public sealed class KrCranePaceComponent : KrMachineComponent
{
    /// <summary>Metres per second of the hook for each metre that it still has to go, and the least.</summary>
    private const float PerMetre = 0.9f, Slowest = 0.45f;

    /// <summary>Radians per second of the whole crane: a long jib that turned faster would look like a toy.</summary>
    private const float FastestTurn = 0.25f;

    /// <summary>The hook never counts as nearer to the crane's axis, where any turn would be slow.</summary>
    private const float ShortestReach = 3;

    public KrMovementComponent turns = null!, runs = null!;

    /// <summary>Hangs still below the trolley, while the hook itself swings.</summary>
    public KrHookMovementComponent rope = null!;

    /// <summary>Metres per second of an empty hook far away: to the side, and out or in.</summary>
    public float hastySideways = 6, hastyAlong = 3.2f;

    /// <summary>Seconds in which an empty hook comes to that speed.</summary>
    public float secondsToHaste = 2.5f;

    private (float Speed, float Increase) usualTurn, usualRun;

    public override void InitComponent()
    {
        usualTurn = (turns.maxSpeed, turns.speedIncrease);
        usualRun = (runs.maxSpeed, runs.speedIncrease);
    }

    public override void FixedUpdateComponent()
    {
        (turns.maxSpeed, turns.speedIncrease) = usualTurn;
        (runs.maxSpeed, runs.speedIncrease) = usualRun;
        KrHookComponent? hook = rope.hook;
        runs.speedUpOnLongInput = !hook || hook.Goal is null; // where it has to go, this sets the speed
        if (!hook || hook.Goal is not { } goal) return;
        Vector3 axis = turns.Transform.Position;
        Vector2 way = (goal - axis).OnMap(), arm = (rope.Transform.Position - axis).OnMap();
        float reach = MathF.Max(arm.Length(), ShortestReach);
        if (!hook.HasConnectedCargo) Hurry(reach); // a load would swing
        float aside = MathF.Abs(ArcTo(way, arm)) * reach, along = MathF.Abs(way.Length() - arm.Length());
        turns.maxSpeed = MathF.Min(turns.maxSpeed, Gentle(aside) / reach);
        runs.maxSpeed = MathF.Min(runs.maxSpeed, Gentle(along));
    }

    private void Hurry(float reach)
    {
        turns.maxSpeed = MathF.Max(turns.maxSpeed, MathF.Min(FastestTurn, hastySideways / reach));
        turns.speedIncrease = MathF.Max(turns.speedIncrease, turns.maxSpeed / secondsToHaste);
        runs.maxSpeed = MathF.Max(runs.maxSpeed, hastyAlong);
        runs.speedIncrease = MathF.Max(runs.speedIncrease, hastyAlong / secondsToHaste);
    }

    private static float Gentle(float missing) => MathF.Max(Slowest, missing * PerMetre);

    /// <summary>Radians between two directions on the map.</summary>
    private static float ArcTo(Vector2 way, Vector2 arm) =>
        MathF.Atan2(way.X * arm.Y - way.Y * arm.X, Vector2.Dot(way, arm));
}
