namespace Kr.Mission;

/// <summary>What moves on a finished site goes by it, so that it happens when the camera looks.</summary>
public static class KrFilmClock
{
    /// <summary>Before the first film, all that happens once is long over.</summary>
    private static double begun = -3600;

    /// <summary>Since the last flight of the camera took off; it goes on behind it.</summary>
    public static double Seconds => Clock.Now - begun;

    /// <param name="passed">Seconds of the film that nobody sees.</param>
    public static void Begin(double passed = 0) => begun = Clock.Now - passed;
}
