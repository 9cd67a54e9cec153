namespace Kr;

/// <summary>
/// The player has turned the view, to see his flank at a wall or his bucket over a truck. It stays so while he works and shunts, until he
/// plainly drives on.
/// </summary>
internal sealed class PlayersTurn
{
    /// <summary>Metres ahead, without backing up, after which he has driven on.</summary>
    private const float DrivesOn = 20;

    /// <summary>Seconds for which it stays however fast he drives.</summary>
    private const float Patience = 1;

    private double lastPan = double.NegativeInfinity;
    private float ahead = DrivesOn;

    public void Begin()
    {
        lastPan = Clock.UnscaledNow;
        ahead = 0;
    }

    public void End()
    {
        lastPan = double.NegativeInfinity;
        ahead = DrivesOn;
    }

    public bool Stays(in KrDriving now)
    {
        if (ahead < DrivesOn) ahead = now.IsBack ? 0 : ahead + MathF.Max(0, now.Metres);
        return ahead < DrivesOn || Clock.UnscaledNow < lastPan + Patience;
    }
}
