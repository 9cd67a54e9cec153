namespace Kr.Content.Missions;

/// <summary>Holds from one situation on until another: a hint would come and go if one measure decided both.</summary>
internal sealed class Latch
{
    private readonly Attention attention = new();
    private bool isOn;

    public bool Holds(bool begins, bool lasts)
    {
        if (attention.HasLapsed) isOn = false;
        return isOn = isOn ? lasts : begins;
    }
}
