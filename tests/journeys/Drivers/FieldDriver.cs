using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>Works marked ground lane beside lane, to and fro along its longer side: with a drum, a ripper, or a blade.</summary>
public sealed class FieldDriver : Driver
{
    /// <summary>Metres by which a lane leads beyond the marked ground.</summary>
    private const float Beyond = 2.5f;

    private readonly LaneDriver lane;
    private readonly Transform line;
    private readonly float length, width;

    public FieldDriver(KrMachine machine, Action step, KrConditionTerrainBase task) : base(machine, step)
    {
        Vector3 low = task.markerPoints.Aggregate(Vector3.Min), high = task.markerPoints.Aggregate(Vector3.Max), size = high - low;
        bool isWide = size.X > size.Z;
        (length, width) = isWide ? (size.X, size.Z) : (size.Z, size.X);
        line = new SceneObject("Lane").Transform;
        line.SetPose(task.Transform.ToWorldPoint((low + high) / 2), task.Transform.Rotation * Turn.Euler(0, isWide ? 90 : 0, 0));
        // The way that needs no turning.
        if (Vector3.Dot(line.Forward, machine.MainTransform!.Forward) < 0) line.SetPose(line.Position, line.Rotation * Turn.Euler(0, 180, 0));
        lane = new LaneDriver(machine, step, line);
    }

    /// <summary>Drives all lanes, and begins again with the first, until the work is done.</summary>
    /// <param name="tool">Metres that one lane does.</param>
    /// <param name="turns">Called before each lane with its number; every second one leads back.</param>
    /// <returns>Whether it was done within so many lanes.</returns>
    public bool Work(float tool, Func<bool> isDone, int mostLanes, Action<int>? turns = null)
    {
        int lanes = Math.Max(1, (int)MathF.Ceiling(width / tool));
        for (int i = 0; i < mostLanes && !isDone(); i++)
        {
            turns?.Invoke(i);
            float aside = (i % lanes + 0.5f) * width / lanes - width / 2;
            float end = length / 2 + Beyond;
            lane.Go(i % 2 == 0 ? end : -end, aside, () => !isDone());
        }
        return isDone();
    }

    /// <summary>The same with a blade, which works only forwards: each lane leads back with the blade raised.</summary>
    public bool Push(Func<bool> isDone, int mostLanes)
    {
        KrFlattenComponent blade = Machine.GetInChildren<KrFlattenComponent>()!;
        float across = MathF.Abs(blade.points[^1].X - blade.points[0].X) * 0.85f;
        int lanes = Math.Max(1, (int)MathF.Ceiling(width / across));
        float end = length / 2 + Beyond;
        for (int i = 0; i < mostLanes && !isDone(); i++)
        {
            float aside = (i % lanes + 0.5f) * width / lanes - width / 2;
            Lift(blade, 0.5f);
            lane.Go(-end - 1, aside);
            Lift(blade, 0);
            lane.Go(end, aside, () => !isDone());
        }
        Lift(blade, 0.5f);
        return isDone();
    }

    /// <summary>Brings the edge so high over the ground.</summary>
    private void Lift(KrFlattenComponent blade, float height)
    {
        Vector3 middle = blade.points[blade.points.Length / 2];
        Move(6, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () =>
        {
            Vector3 edge = blade.Transform.ToWorldPoint(middle);
            return (height - edge.Y + KrFlattenComponent.PointHeight + KrTerrainManager.GetTerrainHeightAtPosition(edge)) * 50;
        }));
    }
}
