namespace Kr.Engine;

/// <summary>A channel of the mixer: what plays in it, or in a group below it, follows its volume and its tone.</summary>
public sealed class SoundGroup(string name, SoundGroup? parent = null)
{
    /// <summary>Below this many decibels nothing is heard.</summary>
    public const float Silence = -80;

    public string Name { get; } = name;

    public SoundGroup? Parent { get; } = parent;

    /// <summary>Volume in decibels; 0 leaves it as it is.</summary>
    public float Decibels { get; set; }

    /// <summary>Share of the high tones that comes through, 0 to 1: less behind the panes of a cab.</summary>
    public float Openness { get; set; } = 1;

    /// <summary>Factor on the volume from this group and all above it.</summary>
    internal float Gain
    {
        get
        {
            float decibels = 0;
            for (SoundGroup? group = this; group is not null; group = group.Parent)
            {
                if (group.Decibels <= Silence) return 0;
                decibels += group.Decibels;
            }
            return MathF.Pow(10, decibels / 20);
        }
    }

    internal float Brightness
    {
        get
        {
            float openness = 1;
            for (SoundGroup? group = this; group is not null; group = group.Parent) openness *= group.Openness;
            return Math.Clamp(openness, 0, 1);
        }
    }
}
