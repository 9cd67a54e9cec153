using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;

namespace Journeys;

/// <summary>Works marked ground lane beside lane along its longer side: with a drum, a ripper, or a blade.</summary>
public sealed class FieldDriver : Driver
{
    /// <summary>Metres that a lane begins before the marked ground, and leads beyond it.</summary>
    private const float RunUp = 5, Beyond = 1;

    /// <summary>Share of a tool's width by which it overlaps the lane beside.</summary>
    private const float Overlap = 0.15f;

    /// <summary>
    /// Seconds for which tracks at full speed turn on. Whoever steers until the machine points the right way sways from side to side.
    /// </summary>
    private const float TurnsOn = 0.35f;

    private readonly Transform line;
    private readonly LaneDriver lane;
    private readonly YardDriver yard;
    private readonly float length, width;

    public FieldDriver(KrMachine machine, Action step, KrConditionTerrainBase task) : base(machine, step)
    {
        Vector3 low = task.markerPoints.Aggregate(Vector3.Min), high = task.markerPoints.Aggregate(Vector3.Max), size = high - low;
        bool isWide = size.X > size.Z;
        (length, width) = isWide ? (size.X, size.Z) : (size.Z, size.X);
        line = new SceneObject("Lane").Transform;
        line.SetPose(task.Transform.ToWorldPoint((low + high) / 2), task.Transform.Rotation * Turn.Euler(0, isWide ? 90 : 0, 0));
        // The way that needs no turning.
        if (Vector3.Dot(line.Forward, machine.MainTransform!.Forward) < 0) line.SetPose(line.Position,
            line.Rotation * Turn.Euler(0, 180, 0));
        lane = new LaneDriver(machine, step, line) { CorrectsBy = 1.6f, TurnsOn = TurnsOn };
        yard = new YardDriver(machine, step);
    }

    /// <summary>Backs up along each lane and works it forwards. Begins again with the first until the work is done.</summary>
    /// <param name="tool">Its width in metres.</param>
    /// <param name="down">Lets it down before a lane, with the lane's number; `up` lifts it, for nothing turns with a tool in the
    /// ground.</param>
    /// <returns>Whether it was done within so many lanes.</returns>
    public bool Work(float tool, Func<bool> isDone, int mostLanes, Action<int>? down = null, Action? up = null)
    {
        int lanes = Math.Max(1, (int)MathF.Ceiling((width - tool * Overlap) / (tool * (1 - Overlap))));
        for (int i = 0; i < mostLanes && !isDone(); i++)
        {
            float aside = lanes == 1 ? 0 : (width - tool) * (i % lanes / (lanes - 1f) - 0.5f);
            Go(-length / 2 - RunUp, aside, isDone);
            down?.Invoke(i);
            Go(length / 2 + Beyond, aside, isDone);
            up?.Invoke();
        }
        return isDone();
    }

    private void Go(float along, float aside, Func<bool> isDone)
    {
        const float Seconds = 60, Speed = 9;
        if (Machine.driveType == KrMachineDriveType.Track) lane.Go(along, aside, () => !isDone(), Seconds);
        else yard.Go(line.ToWorldPoint(new(aside, 0, along)), line.Euler.Y, speed: Speed, seconds: Seconds, isOver: isDone);
    }

    /// <summary>The same with a blade.</summary>
    public bool Push(Func<bool> isDone, int mostLanes, Action<int>? begins = null)
    {
        KrFlattenComponent blade = Machine.GetInChildren<KrFlattenComponent>()!;
        RaiseBlade();
        return Work(MathF.Abs(blade.points[^1].X - blade.points[0].X), isDone, mostLanes, lane =>
        {
            begins?.Invoke(lane);
            Lower(isDown: true);
        }, RaiseBlade);
    }

    /// <summary>Above heaps and ridges, in which it would be caught when the machine turns.</summary>
    public void RaiseBlade() => Lower(isDown: false);

    private void Lower(bool isDown)
    {
        const float Seconds = 2.5f;
        KeyCode key = isDown ? KeyCode.DownArrow : KeyCode.UpArrow;
        Hold(key, true);
        Rest(Seconds);
        Hold(key, false);
    }
}
