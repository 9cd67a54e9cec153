namespace Kr.MachineSystem;

/// <summary>
/// Lets a crane come gently to where its hook has to go, and an empty hook hurry while that is far: one that passes its piece at full
/// speed is metres beyond before the driver has let go of the lever.
/// </summary>
public sealed class KrCranePaceComponent : KrMachineComponent
{
    /// <summary>Metres per second of the hook for each metre that it still has to go, and the least.</summary>
    private const float PerMetre = 0.9f, Slowest = 0.45f;

    /// <summary>The same for the winch, which more than doubles its speed while the lever is held.</summary>
    private const float WinchPerMetre = 0.25f;

    /// <summary>Radians per second of the whole crane: a long jib that turned faster would look like a toy.</summary>
    private const float FastestTurn = 0.25f;

    /// <summary>The hook never counts as nearer to the crane's axis, where any turn would be slow.</summary>
    private const float ShortestReach = 3;

    public KrMovementComponent turns = null!;

    /// <summary>A tower crane's trolley. A boom has none, and slows down only where the player is led, not at all that it passes.</summary>
    public KrMovementComponent? runs;

    /// <summary>A truck crane's beams, which slide out of each other together: the hook is as fast as all of them.</summary>
    public KrMovementComponent[] slides = [];

    /// <summary>
    /// A truck crane's boom and arm. The longer the crane, the faster they bring its hook out as they sink. Where they lift it, they are
    /// never slowed down.
    /// </summary>
    public KrMovementComponent[] tips = [];

    /// <summary>Hangs still below the trolley, while the hook itself swings.</summary>
    public KrHookMovementComponent rope = null!;

    /// <summary>Metres per second of an empty hook far away: to the side, out or in, and up or down.</summary>
    public float hastySideways = 6, hastyAlong = 3.2f, hastyWinch = 2;

    /// <summary>Seconds in which an empty hook comes to that speed to the side, and out or in.</summary>
    public float secondsToHaste = 2.5f;

    private (float Speed, float Increase) usualTurn, usualRun;
    private float usualWinch, usualSlide;
    private float[] usualTips = [];

    public override void InitComponent()
    {
        usualTurn = (turns.maxSpeed, turns.speedIncrease);
        if (runs) usualRun = (runs!.maxSpeed, runs.speedIncrease);
        usualWinch = rope.extensionsSpeed;
        if (slides.Length > 0) usualSlide = slides[0].maxSpeed;
        usualTips = Array.ConvertAll(tips, static part => part.maxSpeed);
    }

    public override void FixedUpdateComponent()
    {
        (turns.maxSpeed, turns.speedIncrease) = usualTurn;
        foreach (KrMovementComponent beam in slides) beam.maxSpeed = usualSlide;
        for (int i = 0; i < tips.Length; i++) tips[i].maxSpeed = usualTips[i];
        KrHookComponent hook = rope.hook!;
        Vector3? goal = hook.IsLed || runs ? hook.Goal : null;
        if (runs) Prepare(runs!, goal is null);
        if (goal is { } place && !turns.IsAutoMoving) ComeTo(place, hook);
    }

    /// <summary>The ground below the hook is looked for once a frame: earlier, the hook would swing away from its mark.</summary>
    public override void LateUpdateComponent()
    {
        KrHookComponent hook = rope.hook!;
        float left = rope.IsPullingUp ? rope.WayUp : hook.HeightOverGround;
        rope.extensionsSpeed = hook.HasConnectedCargo ? usualWinch
            : MathF.Max(usualWinch, MathF.Min(hastyWinch, left * WinchPerMetre));
    }

    /// <summary>Where it has to go, this sets the speed.</summary>
    private void Prepare(KrMovementComponent trolley, bool isFree)
    {
        (trolley.maxSpeed, trolley.speedIncrease) = usualRun;
        trolley.speedUpOnLongInput = isFree;
    }

    private void ComeTo(Vector3 goal, KrHookComponent hook)
    {
        Vector3 axis = turns.Transform.Position;
        Vector2 way = (goal - axis).OnMap(), arm = (rope.Transform.Position - axis).OnMap();
        float reach = MathF.Max(arm.Length(), ShortestReach);
        if (runs && !hook.HasConnectedCargo) Hurry(runs!, reach); // a load would swing
        float aside = MathF.Abs(ArcTo(way, arm)) * reach, along = MathF.Abs(way.Length() - arm.Length());
        turns.maxSpeed = MathF.Min(turns.maxSpeed, Gentle(aside) / reach);
        if (runs) runs!.maxSpeed = MathF.Min(runs.maxSpeed, Gentle(along));
        foreach (KrMovementComponent beam in slides)
            if (!beam.IsAutoMoving) beam.maxSpeed = MathF.Min(usualSlide, Gentle(along) / slides.Length); // otherwise it folds by itself
        foreach (KrMovementComponent part in tips) SinkGently(part, along);
    }

    /// <param name="along">Metres by which the hook has to come out or in. Whoever lets go late is still slow beyond his goal.</param>
    private void SinkGently(KrMovementComponent part, float along)
    {
        float height = rope.ropeStart!.Position.Y - part.Transform.Position.Y; // metres by which the hook comes out for each radian
        if (part.Push < 0 && !part.IsAutoMoving) part.maxSpeed = MathF.Min(part.maxSpeed, Gentle(along) / MathF.Abs(height));
    }

    private void Hurry(KrMovementComponent trolley, float reach)
    {
        turns.maxSpeed = MathF.Max(turns.maxSpeed, MathF.Min(FastestTurn, hastySideways / reach));
        turns.speedIncrease = MathF.Max(turns.speedIncrease, turns.maxSpeed / secondsToHaste);
        trolley.maxSpeed = MathF.Max(trolley.maxSpeed, hastyAlong);
        trolley.speedIncrease = MathF.Max(trolley.speedIncrease, hastyAlong / secondsToHaste);
    }

    private static float Gentle(float missing) => MathF.Max(Slowest, missing * PerMetre);

    /// <summary>Radians between two directions on the map.</summary>
    private static float ArcTo(Vector2 way, Vector2 arm) =>
        MathF.Atan2(way.X * arm.Y - way.Y * arm.X, Vector2.Dot(way, arm));
}
