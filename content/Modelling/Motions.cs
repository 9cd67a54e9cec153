namespace Kr.Content.Modelling;

/// <summary>
/// The ways in which parts of a building move: round an axis, to and fro, or along a way. Seconds count from the beginning of a film, so
/// that what happens once happens when the camera looks.
/// </summary>
public static class Motions
{
    /// <summary>It stays where it was drawn, but is a thing of its own.</summary>
    public static Motion Still { get; } = static _ => (Vector3.Zero, Quaternion.Identity);

    /// <summary>Round the upright axis, for ever.</summary>
    /// <param name="round">Seconds; below 0 it turns the other way.</param>
    public static Motion Turning(double round) =>
        seconds => (Vector3.Zero, Turn.About(Vector3.UnitY, (float)(360 * (seconds / round % 1))));

    /// <summary>To and fro about an axis through the origin, for ever.</summary>
    /// <param name="ahead">Seconds by which it is ahead of others.</param>
    public static Motion Swinging(Vector3 axis, double degrees, double period, double ahead = 0) =>
        seconds => (Vector3.Zero, Turn.About(axis, (float)(degrees * Wave(seconds + ahead, period))));

    /// <summary>Up and down, for ever.</summary>
    public static Motion Bobbing(double height, double period, double ahead = 0) =>
        seconds => (new(0, (float)(height * Wave(seconds + ahead, period)), 0), Quaternion.Identity);

    /// <summary>It stands there only between two moments.</summary>
    public static Motion Between(double from, double until) =>
        seconds => seconds >= from && seconds < until ? (Vector3.Zero, Quaternion.Identity) : null;

    /// <summary>It stands there, but not between two moments, when it is somewhere else.</summary>
    public static Motion Except(double from, double until) =>
        seconds => seconds >= from && seconds < until ? null : (Vector3.Zero, Quaternion.Identity);

    /// <summary>Once along a way, its front ahead. Before and afterwards it isn't there.</summary>
    /// <param name="way">Its places, from 0 at the beginning to 1 at the end.</param>
    public static Motion Passing(double from, double until, Func<double, Point> way) =>
        seconds => seconds >= from && seconds < until ? On(way, (seconds - from) / (until - from)) : null;

    /// <summary>Once along a way, its front ahead: it waits at the beginning, and stays at the end.</summary>
    public static Motion Going(double from, double until, Func<double, Point> way) =>
        seconds => On(way, Math.Clamp((seconds - from) / (until - from), 0, 1));

    /// <summary>Once along a way without turning, as what is lifted, or floats: it waits at the beginning, and stays at the end.</summary>
    public static Motion Sliding(double from, double until, Func<double, Point> way) =>
        seconds => (Form.V(way(Math.Clamp((seconds - from) / (until - from), 0, 1))), Quaternion.Identity);

    /// <summary>
    /// At a moment it loses its hold: it falls by so many degrees round an axis through the origin, swings out, and hangs there until
    /// somebody puts it back.
    /// </summary>
    public static Motion Hanging(double from, double until, Vector3 axis, double degrees)
    {
        const double Calmer = 2.4, Swing = 8.5; // in a second: the share by which it calms down, and radians
        return seconds =>
        {
            double fallen = seconds - from;
            double share = seconds < from || seconds >= until ? 0 : 1 - Math.Exp(-Calmer * fallen) * Math.Cos(Swing * fallen);
            return (Vector3.Zero, Turn.About(axis, (float)(degrees * share)));
        };
    }

    /// <summary>
    /// Nobody has nailed it fast: it leans over, slowly at first, falls flat round an axis through its foot, and bounces a little. It lies
    /// there until somebody has put it up again.
    /// </summary>
    public static Motion Toppling(double from, double lies, double until, Vector3 axis, double degrees)
    {
        const double Sudden = 3.2, Bounce = 5, Calmer = 5, Beat = 13; // degrees; then in a second, as of a wall of boards
        return seconds =>
        {
            double share = seconds < from || seconds >= until ? 0 : Math.Min(1, (seconds - from) / (lies - from));
            double since = seconds - lies, back = share < 1 ? 0 : Bounce * Math.Exp(-Calmer * since) * Math.Abs(Math.Sin(Beat * since));
            return (Vector3.Zero, Turn.About(axis, (float)(degrees * Math.Pow(share, Sudden) - Math.Sign(degrees) * back)));
        };
    }

    /// <summary>Rolls along a way as a ball whose middle is the origin, once, and lies at its end.</summary>
    public static Motion RollingOn(double from, double until, Func<double, Point> way, double radius)
    {
        const int Steps = 160;
        var rolled = new double[Steps + 1];
        for (int i = 1; i <= Steps; i++)
            rolled[i] = rolled[i - 1] + Vector3.Distance(Form.V(way((i - 1.0) / Steps)), Form.V(way((double)i / Steps)));
        return seconds =>
        {
            double share = Math.Clamp((seconds - from) / (until - from), 0, 1), at = share * Steps;
            int i = Math.Min((int)at, Steps - 1);
            double length = double.Lerp(rolled[i], rolled[i + 1], at - i);
            var (place, turn) = On(way, share);
            return (place, turn * Turn.About(Vector3.UnitZ, (float)-double.RadiansToDegrees(length / radius % Math.Tau)));
        };
    }

    /// <summary>
    /// From leap to leap without turning, as a ball that hits one thing after the other. It waits at the beginning, and stays at the end.
    /// </summary>
    /// <param name="leaps">Each with the second at which it ends and the next begins.</param>
    public static Motion Leaping(double from, params (double Until, Func<double, Point> Way)[] leaps) => seconds =>
    {
        double begins = from;
        int i = 0;
        for (; i < leaps.Length - 1 && seconds >= leaps[i].Until; i++) begins = leaps[i].Until;
        return (Form.V(leaps[i].Way(Math.Clamp((seconds - begins) / (leaps[i].Until - begins), 0, 1))), Quaternion.Identity);
    };

    /// <summary>Along a way, its front ahead, and a while later backwards to where it belongs.</summary>
    public static Motion Outing(double leaves, double arrives, double returns, double home, Func<double, Point> way) =>
        seconds => On(way, Away(seconds, leaves, arrives, returns, home));

    private static double Away(double seconds, double leaves, double arrives, double returns, double home) =>
        Eased(seconds, leaves, arrives) - Eased(seconds, returns, home);

    /// <summary>From 0 to 1 between two moments, with a soft start and a soft end.</summary>
    public static double Eased(double seconds, double from, double until) => Eased((seconds - from) / (until - from));

    /// <param name="share">Of the way; what is below 0 or above 1 counts as its beginning and its end.</param>
    public static double Eased(double share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }

    /// <summary>The same motion, but it is only there between two moments.</summary>
    public static Motion During(double from, double until, Motion motion) =>
        seconds => seconds >= from && seconds < until ? motion(seconds) : null;

    /// <summary>Round and round a way that ends where it began, its front ahead.</summary>
    /// <param name="ahead">The share of the way by which it is ahead of others.</param>
    public static Motion Circling(double round, double ahead, Func<double, Point> way) =>
        seconds => On(way, Share(seconds / round + ahead));

    /// <summary>Straight on at one speed.</summary>
    public static Func<double, Point> Straight(Point from, Point to) => share => Form.Between(from, to, share);

    /// <summary>Straight on, slower and slower, as what comes to a stop.</summary>
    public static Func<double, Point> Halting(Point from, Point to)
    {
        const double Last = 0.08; // of its average speed is left at the end, from which one tells where it looks
        return share => Form.Between(from, to, share * (2 - share) * (1 - Last) + share * Last);
    }

    /// <summary>Straight on at one speed, until somebody steps on the brake.</summary>
    public static Func<double, Point> Braking(Point from, Point to)
    {
        const double Brakes = 0.15, Speed = 1 / (1 - Brakes / 2); // the share of the time, and of the way in all of the time
        return share => Form.Between(from, to, share < 1 - Brakes ? Speed * share : 1 - Speed * (1 - share) * (1 - share) / (2 * Brakes));
    }

    /// <summary>As what is thrown, or leaps: so many metres over the straight line in the middle.</summary>
    public static Func<double, Point> Thrown(Point from, Point to, double height) => share =>
    {
        Point at = Form.Between(from, to, share);
        return at with { Y = at.Y + 4 * height * share * (1 - share) };
    };

    /// <summary>In one curve from a place to another, which it leaves and reaches in the directions of the two between them.</summary>
    public static Func<double, Point> Curved(Point from, Point ahead, Point before, Point to) => share =>
    {
        Point a = Form.Between(from, ahead, share), b = Form.Between(ahead, before, share), c = Form.Between(before, to, share);
        return Form.Between(Form.Between(a, b, share), Form.Between(b, c, share), share);
    };

    /// <summary>Over many places that lie equally far apart. If the last is the first, it goes on from there.</summary>
    public static Func<double, Point> Over(params Point[] places)
    {
        bool isRound = places[0] == places[^1];
        return share =>
        {
            double at = (isRound ? Share(share) : Math.Clamp(share, 0, 1)) * (places.Length - 1);
            int i = Math.Min((int)at, places.Length - 2);
            return Form.Between(places[i], places[i + 1], at - i);
        };
    }

    private static double Share(double rounds) => rounds - Math.Floor(rounds);

    private static double Wave(double seconds, double period) => Math.Sin(Math.Tau * (seconds / period % 1));

    private static (Vector3 Place, Quaternion Turn) On(Func<double, Point> way, double share)
    {
        const double Step = 0.002;
        Vector3 back = Form.V(way(share - Step)), ahead = Form.V(way(share + Step)) - back;
        float level = new Vector2(ahead.X, ahead.Z).Length();
        return (Form.V(way(share)), Turn.About(Vector3.UnitY, float.RadiansToDegrees(MathF.Atan2(-ahead.Z, ahead.X)))
            * Turn.About(Vector3.UnitZ, float.RadiansToDegrees(MathF.Atan2(ahead.Y, level))));
    }
}
