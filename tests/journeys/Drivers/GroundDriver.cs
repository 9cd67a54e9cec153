using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Works an area lane by lane with a blade, a ripper or a drum, by the keyboard.</summary>
/// <param name="site">Lanes lead along its forward axis.</param>
public sealed class GroundDriver(KrMachine machine, Action step, Transform site) : Driver(machine, step)
{
    /// <summary>Metres that the machine's middle goes on before and behind the area.</summary>
    public float RunUp { get; init; } = 6;

    public float Overrun { get; init; } = 1;

    /// <summary>The share of its width by which a tool overlaps the lane beside.</summary>
    private const float Overlap = 0.15f;

    /// <summary>Goes over all lanes, again and again, until the work is done.</summary>
    /// <param name="area">In the site's frame: to the right, and away from the street.</param>
    /// <param name="width">Of the tool.</param>
    /// <param name="down">Lets the tool down before each lane, if it doesn't work backwards, too.</param>
    /// <returns>Whether it is done.</returns>
    public bool Work(Rect area, float width, Func<bool> isDone, Action? down = null, Action? up = null, int rounds = 5)
    {
        int lanes = Math.Max(1, (int)MathF.Ceiling((area.Width - width * Overlap) / (width * (1 - Overlap))));
        var line = new SceneObject("Lanes");
        line.Transform.SetPose(site.ToWorldPoint(new(area.Center.X, 0, area.Center.Y)), site.Rotation);
        var driver = new LaneDriver(Machine, Step, line.Transform) { CorrectsBy = 1.6f };
        float half = area.Height / 2;
        for (int lane = 0; lane < lanes * rounds && !isDone(); lane++)
        {
            float free = area.Width - width;
            float aside = lanes == 1 ? 0 : free * (lane % lanes / (lanes - 1f) - 0.5f);
            driver.Go(-half - RunUp, aside, () => !isDone());
            down?.Invoke();
            driver.Go(half + Overrun, aside, () => !isDone(), 60);
            up?.Invoke();
        }
        line.Destroy();
        return isDone();
    }

    /// <summary>Lets a blade down to the ground or, against that, lifts it.</summary>
    public void Lower(bool isDown, float seconds = 2.5f)
    {
        KeyCode key = isDown ? KeyCode.DownArrow : KeyCode.UpArrow;
        Hold(key, true);
        Rest(seconds);
        Hold(key, false);
    }
}
