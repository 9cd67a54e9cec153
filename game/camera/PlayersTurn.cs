namespace Kr;

/// <summary>The player has turned the view, to his flank or bucket. It stays while he shunts, until he plainly drives on.</summary>
internal sealed class PlayersTurn
{
    /// <summary>Metres ahead, without backing up, after which he has driven on. It takes a second or more.</summary>
    private const float DrivesOn = 8;

    private float ahead = DrivesOn, yields = 1;

    /// <param name="isGlance">He looks round while he drives along: that ends as he lets go.</param>
    public void Begin(bool isGlance)
    {
        ahead = isGlance ? DrivesOn : 0;
        yields = 0;
    }

    public void End()
    {
        ahead = DrivesOn;
        yields = 1;
    }

    /// <returns>How fast the view may swing back, as a share: not at all at first, then within a second as fast as ever.</returns>
    public float Yields(in KrDriving now)
    {
        if (ahead < DrivesOn) ahead = now.IsBack ? 0 : ahead + Math.Clamp(now.Metres, 0, DrivesOn * now.Seconds);
        return yields = ahead < DrivesOn ? 0 : MathF.Min(yields + now.Seconds, 1);
    }
}
