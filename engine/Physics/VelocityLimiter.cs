using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// Keeps bodies that stand deep in something from being shot out of it. Contacts on several sides then ask for motions that exclude each
/// other, and the solver's answer can be any speed; but no impact makes a thing faster than what hit it. Joined parts don't leap, either.
/// </summary>
internal static class VelocityLimiter
{
    /// <summary>The speed in metres per second at which the solver pushes overlapping bodies apart.</summary>
    public const float DepenetrationSpeed = 1;

    /// <summary>Metres per second by which joined parts may become faster in a step. No motor does as much.</summary>
    private const float Jerk = 1;

    private static readonly List<Body> deep = [], joined = [];

    /// <summary>Called for each contact that is deeper than any at rest.</summary>
    public static void NotePenetration(Body? a, Body? b)
    {
        float speed = MathF.Max(DepenetrationSpeed, MathF.Max(SpeedOf(a), SpeedOf(b)));
        Note(a, speed);
        Note(b, speed);
    }

    /// <summary>Called for every other contact.</summary>
    public static void NoteContact(Body? a, Body? b)
    {
        if (a) a.HitBy = MathF.Max(a.HitBy, SpeedOf(b));
        if (b) b.HitBy = MathF.Max(b.HitBy, SpeedOf(a));
    }

    private static float SpeedOf(Body? body) => body && body.Rigid is { } rigid ? ((Vector3)rigid.Velocity).Length() : 0;

    private static void Note(Body? body, float speed)
    {
        if (!body || body.IsKinematic) return;
        if (body.MostSpeed == 0) deep.Add(body);
        body.MostSpeed = MathF.Max(body.MostSpeed, speed);
    }

    /// <summary>After the solver's step: holds back what has become too fast, together with all that is joined to it.</summary>
    public static void LimitDepenetration()
    {
        foreach (Body body in deep)
        {
            if (body.MostSpeed == 0) continue;        // done with one that it is joined to
            FindJoined(body);
            float most = 0, fastest = 0;
            foreach (Body part in joined)
            {
                most = MathF.Max(most, part.MostSpeed);
                fastest = MathF.Max(fastest, SpeedOf(part));
                part.MostSpeed = 0;
            }
            HoldBack(fastest, most);
        }
        deep.Clear();
    }

    /// <summary>
    /// An arm that leans on a wall with all the force of its motors would snap away like a spring when it comes free: the solver lets go of
    /// the wall at once, but not of the forces between the parts.
    /// </summary>
    public static void LimitJerks(List<Body> bodies)
    {
        foreach (Body body in bodies)
        {
            if (body.IsKinematic || body.Joints.Count == 0 || !(SpeedOf(body) > body.SpeedBefore + Jerk)) continue;
            FindJoined(body);
            float most = 0, fastest = 0;
            foreach (Body part in joined)
            {
                most = MathF.Max(most, MathF.Max(part.HitBy, part.SpeedBefore));
                fastest = MathF.Max(fastest, SpeedOf(part));
            }
            HoldBack(fastest, most + Jerk);
        }
    }

    private static void HoldBack(float fastest, float most)
    {
        if (!(fastest > most)) return;
        foreach (Body part in joined) part.HoldBack(most / fastest);
    }

    private static void FindJoined(Body first)
    {
        joined.Clear();
        joined.Add(first);
        for (int i = 0; i < joined.Count; i++)
            foreach (Joint joint in joined[i].Joints)
            {
                Body? other = joint.OtherBody(joined[i]);
                if (other && !other.IsKinematic && !joined.Contains(other)) joined.Add(other);
            }
    }

    public static void Reset() => deep.Clear();
}
