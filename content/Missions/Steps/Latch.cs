namespace Kr.Content.Missions;

/// <summary>Holds from one situation on until another: a hint would come and go if one measure decided both.</summary>
internal sealed class Latch
{
    private readonly Attention attention = new();

    /// <summary>What it answered last. Whoever reads that later still has to ask it at each look.</summary>
    public bool IsOn { get; private set; }

    /// <summary>Looks once more. After a pause it begins anew.</summary>
    public bool Holds(bool begins, bool lasts)
    {
        if (attention.Resume()) IsOn = false;
        return IsOn = IsOn ? lasts : begins;
    }
}
