namespace Kr;

/// <summary>
/// On a long way back the view looks over the machine's front at what lies behind it. Whoever shunts keeps looking ahead.
/// </summary>
internal sealed class WayBack
{
    /// <summary>How much sooner than to the front the view returns behind the machine.</summary>
    private const float SoonerForward = 4;

    /// <summary>Seconds after which a machine that stands, or turns on the spot, has arrived.</summary>
    private const float Arrives = 1;

    private float metres, stood;

    public bool IsLong { get; private set; }

    /// <summary>Degrees from the machine's heading at which the view has to look, if this decides it.</summary>
    /// <param name="longest">Metres in one go after which a way back is long.</param>
    public float? Propose(in KrDriving now, float longest)
    {
        if (!now.Stands && stood > Arrives) Forget();
        stood = now.Stands ? stood + now.Seconds : 0;
        metres = Math.Clamp(metres - now.Metres * (now.Metres > 0 ? SoonerForward : 1), 0, longest);
        if (metres == longest) IsLong = true;
        else if (metres == 0) IsLong = false;
        return !IsLong ? null : stood > Arrives ? 0 : 180;
    }

    public void Forget()
    {
        metres = stood = 0;
        IsLong = false;
    }
}
