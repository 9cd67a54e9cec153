namespace Kr.Content.Missions;

/// <summary>Holds from one situation on until another: a hint would come and go if one measure decided both.</summary>
internal sealed class Latch
{
    private readonly Attention attention = new();

    /// <summary>What it answered last.</summary>
    public bool IsOn { get; private set; }

    public bool Holds(bool begins, bool lasts)
    {
        if (attention.Resume()) IsOn = false;
        return IsOn = IsOn ? lasts : begins;
    }
}
