namespace Kr.Engine;

/// <summary>A setting of the mixer's tones, such as "inside the cab". Several can be blended.</summary>
public sealed class SoundSnapshot(string name, params (SoundGroup Group, float Openness)[] tones)
{
    public string Name { get; } = name;

    /// <summary>
    /// Sets every group that one of the snapshots names to the weighted mean; groups that a snapshot leaves out count as open.
    /// </summary>
    public static void Blend(ReadOnlySpan<SoundSnapshot> snapshots, ReadOnlySpan<float> weights)
    {
        float total = 0;
        foreach (float weight in weights) total += weight;
        if (total <= 0) return;
        foreach (SoundSnapshot snapshot in snapshots)
            foreach (var (group, _) in snapshot.Tones)
            {
                float sum = 0;
                for (int i = 0; i < snapshots.Length; i++) sum += snapshots[i].OpennessOf(group) * weights[i];
                group.Openness = sum / total;
            }
    }

    private (SoundGroup Group, float Openness)[] Tones { get; } = tones;

    private float OpennessOf(SoundGroup group)
    {
        foreach (var (own, openness) in Tones) if (own == group) return openness;
        return 1;
    }
}
