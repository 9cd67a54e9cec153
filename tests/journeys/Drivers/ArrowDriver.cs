using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>Drives as a player does who knows only the arrow on the screen, and keeps to the street.</summary>
/// <param name="goal">The ground for which one leaves the street.</param>
public sealed class ArrowDriver(KrMachine machine, Action step, WaySign sign, Oblong goal) : WheelDriver(machine, step)
{
    /// <summary>Km/h straight ahead, and with the arrow far aside.</summary>
    private const float Fastest = 30, Slowest = 9;

    /// <summary>Degrees at which the arrow is straight ahead, and at which it is far aside.</summary>
    private const float Ahead = 5, Aside = 22;

    /// <summary>Seconds after which a machine that doesn't move has run into something.</summary>
    private const float Patience = 4;

    /// <summary>Metres before the machine at which its driver looks whether there is street.</summary>
    private static readonly float[] looks = [7, 13];

    /// <summary>Metres that the middle of the machine keeps from the kerb of the street into which it turns.</summary>
    private const float FromKerb = 1;

    private double lastMoved = Clock.Now;

    /// <summary>How often the machine has run into something.</summary>
    public int TimesStuck { get; private set; }

    /// <summary>Presses what is right for the next frame. The caller lets it pass.</summary>
    public void Steer()
    {
        if (Machine.AbsCurrentSpeed > 1 || KrAdministration.CinematicActive) lastMoved = Clock.Now;
        Vector3 look = KrCameraManager.CurrentCamera!.Transform.Forward;
        float toArrow = Wrapped(Degrees(MathF.Atan2(look.X, look.Z)) + sign.Direction - Machine.MainTransform!.Euler.Y);
        if (Clock.Now > lastMoved + Patience)
        {
            // First towards the arrow, then the other way round what stands there.
            BackOff(isToTheRight: toArrow > 0 == (TimesStuck % 2 == 0));
            TimesStuck++;
            lastMoved = Clock.Now;
            return;
        }
        float share = Math.Clamp((MathF.Abs(toArrow) - Ahead) / (Aside - Ahead), 0, 1), speed = Machine.CurrentSpeed;
        float wanted = float.Lerp(Fastest, Slowest, share);
        float steer = Math.Clamp(WithinStreet(toArrow) / Aside, -1, 1) - Machine.machineController!.Get<KrVehicleController>()!.SteerState;
        Hold(KeyCode.D, steer > 0.04f);
        Hold(KeyCode.A, steer < -0.04f);
        Hold(KeyCode.W, speed < wanted);
        Hold(KeyCode.S, speed > wanted + 4);
    }

    /// <summary>
    /// Before a crossing the arrow already points round the corner. One stays in the lane until there is street where it points, and turns
    /// there.
    /// </summary>
    private float WithinStreet(float toArrow)
    {
        Vector2 at = Machine.GetPosition().OnMap();
        float heading = Machine.MainTransform!.Euler.Y;
        Vector2 arrow = Line.Heading(heading + toArrow);
        if (!IsWay(at, 0) || Array.TrueForAll(looks, metres => IsWay(at + arrow * metres, FromKerb))) return toArrow;
        var (road, foot) = Layout.Shared.Network.Nearest(at);
        int way = Vector2.Dot(road.Line.Ahead(foot.Along), arrow) > 0 ? 1 : -1;
        float lane = (road.KindAt(foot.Along).Lanes - 0.5f) * RoadKind.LaneWidth;
        Vector2 toLane = road.PlaceAt(foot.Along + way * looks[^1], way * lane).OnMap() - at;
        return Wrapped(Degrees(MathF.Atan2(toLane.X, toLane.Y)) - heading);
    }

    /// <param name="fromKerb">Metres that are kept from it.</param>
    private bool IsWay(Vector2 place, float fromKerb)
    {
        if (goal.Contains(place)) return true;
        foreach (var (road, first, last) in Layout.Shared.Network.Near.At(place))
        {
            Foot foot = road.Line.Nearest(place, first, last);
            if (foot.Distance < road.SectionAt(foot.Along).Half - fromKerb) return true;
        }
        return false;
    }
}
