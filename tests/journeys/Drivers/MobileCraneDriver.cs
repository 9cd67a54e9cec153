using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Lifts with a mobile crane: its boom grows as long as the work needs, and its angle brings the hook out and in.</summary>
public sealed class MobileCraneDriver(KrMachine machine, Action step) : CraneDriver(machine, step, "Superstructure")
{
    /// <summary>Degrees between which the boom works.</summary>
    private const float Flattest = 30, Steepest = 77;

    /// <summary>Metres of hook, ropes and load below the boom's head, and those of the shortest rope alone.</summary>
    private const float Below = 9, ShortestRope = 1.6f;

    private const float Fine = 40;

    private readonly KrMovementComponent boom =
        machine.machineComponents.OfType<KrMovementComponent>().Single(static part => part.Name == "Boom");

    /// <summary>Metres over the crane's ground to which pieces are lifted.</summary>
    public float Highest { get; init; }

    private Transform Head { get; } = machine.GetInChildren<KrHookMovementComponent>()!.ropeStart!;

    private float Length => Vector3.Distance(boom.Transform.Position, Head.Position);

    protected override bool SwingsFirst => true;

    protected override float Near => 0.2f;

    protected override (KeyCode Out, KeyCode In)? Touches => (KeyCode.DownArrow, KeyCode.UpArrow);

    /// <summary>The boom grows, standing steeply, where its head is too low.</summary>
    public override void Hoist(float height, float seconds = 60)
    {
        float Missing() => height + ShortestRope - Head.Position.Y;
        if (Missing() > 0) Move(seconds, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () => Steepest - Elevation(boom)));
        if (Missing() > 0) Move(seconds, new Control(KeyCode.W, KeyCode.S, () => Missing() * 5));
        base.Hoist(height, seconds);
    }

    public void Unfold() => Move(30, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () => 60 - Elevation(boom)));

    protected override void Reach(float metres, float seconds)
    {
        float hangs = Rope.Position.Y, high = Highest + Below;
        float longest = MathF.Max(metres / Cos(Steepest), 12);
        float shortest = MathF.Min(MathF.Max(metres / Cos(Flattest), MathF.Sqrt(metres * metres + high * high)), longest);
        float MissingLength() => Length < shortest ? shortest + 0.5f - Length : Length > longest ? longest - 0.5f - Length : 0;
        float Missing() => metres - new Vector2(Rope.Position.X - Middle.Position.X, Rope.Position.Z - Middle.Position.Z).Length();
        var height = new Control(KeyCode.R, KeyCode.F, () => (hangs - Rope.Position.Y) * 4);
        if (MissingLength() != 0) Move(seconds, new Control(KeyCode.W, KeyCode.S, () => MissingLength() * 5), height);
        Move(seconds, new Control(KeyCode.DownArrow, KeyCode.UpArrow, () => Missing() * Fine), height);
    }

    private static float Cos(float degrees) => MathF.Cos(float.DegreesToRadians(degrees));
}
