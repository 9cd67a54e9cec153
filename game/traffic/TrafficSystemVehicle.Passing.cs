namespace Kr.TrafficSystem;

// A machine that stands in the lane is passed on the left, as soon as nobody comes.
public sealed partial class TrafficSystemVehicle
{
    /// <summary>Seconds for which a driver waits behind a machine, and until he looks again whether he can pass.</summary>
    private const float WaitsBehind = 4, LooksAgain = 1.5f;

    private const float ToTheLeft = 3.3f; // metres by which the car swerves
    private const float Swerve = 8; // metres in which it gets there, and back
    private const float PassingSpeed = 7; // metres per second meanwhile

    /// <summary>
    /// Metres of the other lane on which nobody may stand or come, more by the seconds that it takes to pass; and on which nobody may
    /// drive the same way.
    /// </summary>
    private const float FreeAhead = 34, PassingSeconds = 6, FreeBeside = 22;

    /// <summary>Metres that are looked at in a straight line; in a bend a longer one would miss what stands in the lane.</summary>
    private const float LookLength = 9;

    /// <summary>How far a car may have to go until it is back in its lane: past a digger, a truck, a low-loader.</summary>
    private static readonly float[] ways = [26, 36, 48];

    private float passStart, passEnd, nextTry;

    /// <summary>The car is beside its lane, or on its way back.</summary>
    private bool IsPassing => driven < passEnd;

    private void LookForAWayPast()
    {
        if (StandsFor < WaitsBehind) nextTry = WaitsBehind;
        if (!isSolid || IsPassing || StandsFor < nextTry || obstacleAt - driven > HootWithin) return;
        nextTry = StandsFor + LooksAgain;
        if (route[0].From is not null) return;
        foreach (float way in ways)
        {
            if (along + way + Length > route[0].Length) return;
            if (!IsFree(Swerve * 0.7f, way - Swerve * 0.4f, ToTheLeft) || !IsFree(way - Swerve * 0.5f, way + 3, 0)) continue;
            if (IsSomebodyInTheOtherLane()) return;
            passStart = driven + wheelbase; // the front axle turns out first, or the car would jump aside
            passEnd = driven + way;
            obstacleAt = float.PositiveInfinity;
            return;
        }
    }

    /// <summary>Whether nothing stands between two places ahead, so far to the left of the lane.</summary>
    private bool IsFree(float from, float to, float left)
    {
        for (float end; from < to; from = end)
        {
            end = Math.Min(from + LookLength, to);
            Vector3 start = Beside(Front + from, left) + Vector3.UnitY;
            Vector3 way = Beside(Front + end, left) + Vector3.UnitY - start;
            if (Physics.BoxCast(start, new(size.X / 2 + 0.15f, 0.4f, 0.2f), way, out _, Turn.Look(way), way.Length(),
                KrLayerManager.SolidDynamicObjects, TriggerQuery.Ignore)) return false;
        }
        return true;
    }

    private bool IsSomebodyInTheOtherLane()
    {
        foreach (TrafficSystemVehicle other in KrTrafficSystemManager.Instance.Vehicles)
        {
            if (other == this) continue;
            Vector3 off = Transform.ToLocalPoint(other.Transform.Position);
            bool isComing = Vector3.Dot(other.Transform.Forward, Transform.Forward) < 0;
            float reach = isComing ? FreeAhead + PassingSeconds * other.speed : FreeBeside;
            bool isNear = off.Z > (isComing ? 0 : -FreeBeside) && off.Z < reach;
            if (isNear && off.X is < -1 and > -2 * ToTheLeft && MathF.Abs(off.Y) < 4) return true;
        }
        return false;
    }

    /// <summary>The place on the road where the car means to be: in its lane, or beside it.</summary>
    private Vector3 PlaceOn(float at)
    {
        if (!IsPassing) return PathAt(at);
        float gone = driven + at - along - passStart;
        float left = passEnd - passStart - gone;
        return Beside(at, ToTheLeft * Ease(gone / Swerve) * Ease(left / Swerve));
    }

    private Vector3 Beside(float at, float left)
    {
        Vector3 way = Vector3.Normalize(PathAt(at + 0.5f) - PathAt(at - 0.5f));
        return PathAt(at) + new Vector3(-way.Z, 0, way.X) * left;
    }

    private static float Ease(float share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }
}
