namespace Kr.Engine;

/// <summary>
/// What comes back of the world's sounds: a first echo from walls nearby, then a blur from everywhere. Open land sends hardly anything.
/// </summary>
internal sealed unsafe class SoundRoom
{
    private const float SpeedOfSound = 343;

    /// <summary>A share of walls, and metres to them, that make no difference to the ear.</summary>
    private const float LeastChange = 0.06f, LeastWay = 3;

    /// <summary>Seconds between two changes: each of them fades over.</summary>
    private const float Pause = 0.5f;

    private readonly uint effect, slot, filter;
    private SoundWalls shown = new(-1, 0);
    private double nextChange = double.NegativeInfinity;

    public SoundRoom()
    {
        uint made;
        OpenAl.GenEffects(1, &made);
        effect = made;
        OpenAl.SetEffect(effect, OpenAl.EffectType, OpenAl.Reverb);
        OpenAl.GenSlots(1, &made);
        slot = made;
        OpenAl.GenFilters(1, &made);
        filter = made;
        OpenAl.SetFilter(filter, OpenAl.FilterType, OpenAl.LowPass);
    }

    /// <summary>Follows the listener from place to place.</summary>
    public void Show()
    {
        SoundWalls walls = SoundListener.Walls;
        bool differs = MathF.Abs(walls.Share - shown.Share) > LeastChange || MathF.Abs(walls.Distance - shown.Distance) > LeastWay;
        if (!differs || Clock.UnscaledNow < nextChange) return;
        nextChange = Clock.UnscaledNow + Pause;
        shown = walls;
        if (walls.Distance > 0) Set(walls);
        else OpenAl.SetSlot(slot, OpenAl.SlotEffect, 0);
    }

    private void Set(SoundWalls walls)
    {
        const float OpenLand = 0.12f, Street = 0.4f, Shortest = 0.6f, Longest = 1.5f;
        float share = Math.Clamp(walls.Share, 0, 1);
        OpenAl.SetEffect(effect, OpenAl.ReverbGain, float.Lerp(OpenLand, Street, share));
        OpenAl.SetEffect(effect, OpenAl.ReverbGainHf, 0.5f);
        OpenAl.SetEffect(effect, OpenAl.DecayTime, float.Lerp(Shortest, Longest, share));
        OpenAl.SetEffect(effect, OpenAl.DecayHfRatio, 0.6f);
        OpenAl.SetEffect(effect, OpenAl.ReflectionsGain, share);
        OpenAl.SetEffect(effect, OpenAl.ReflectionsDelay, Math.Clamp(2 * walls.Distance / SpeedOfSound, 0.01f, 0.29f));
        OpenAl.SetEffect(effect, OpenAl.LateGain, 1);
        OpenAl.SetEffect(effect, OpenAl.LateDelay, 0.03f);
        OpenAl.SetSlot(slot, OpenAl.SlotEffect, (int)effect);
    }

    /// <summary>Lets a voice be sent back.</summary>
    /// <param name="share">0 for what has no place in the world. What is far away is heard more by its echoes than by itself.</param>
    public void Take(uint voice, float share, float brightness)
    {
        OpenAl.SetFilter(filter, OpenAl.LowPassGain, share);
        OpenAl.SetFilter(filter, OpenAl.LowPassGainHf, brightness);
        OpenAl.Set(voice, OpenAl.SendFilter, share > 0 ? (int)slot : 0, 0, share > 0 ? (int)filter : 0);
    }
}
