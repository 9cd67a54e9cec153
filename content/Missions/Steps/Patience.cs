namespace Kr.Content.Missions;

/// <summary>Lasts for so many seconds in all: advice that the player may leave.</summary>
internal sealed class Patience(float seconds)
{
    private readonly Attention attention = new();
    private double left = seconds, last;

    public bool Lasts(bool isSo)
    {
        if (attention.Resume()) last = Clock.Now; // meanwhile, nothing was said
        if (isSo) left -= Clock.Now - last;
        last = Clock.Now;
        return isSo && left > 0;
    }
}
