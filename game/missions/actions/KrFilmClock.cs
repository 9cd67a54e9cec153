namespace Kr.Mission;

/// <summary>What moves on a finished site goes by it, so that it happens when the camera looks.</summary>
public static class KrFilmClock
{
    /// <summary>Seconds after which all that happens once has happened, as it has before the first film.</summary>
    public const double LongOver = 3600;

    private static double begun = -LongOver;

    /// <summary>Since the last flight of the camera took off; it goes on behind it.</summary>
    public static double Seconds => Clock.Now - begun;

    /// <param name="passed">Seconds of the film that nobody sees.</param>
    public static void Begin(double passed = 0) => begun = Clock.Now - passed;
}
