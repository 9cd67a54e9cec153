namespace Kr;

/// <summary>Smooths a signal whose samples come at uneven times.</summary>
public sealed class KrLowPassFilter(float timeConstant = 0.2f)
{
    private const float None = -999;

    public float filteredValue = None;

    /// <summary>Takes a sample that comes h seconds after the last one; the first passes unchanged.</summary>
    public float NextStep(float h, float raw)
    {
        if (filteredValue == None) return filteredValue = raw;
        float kept = MathF.Exp(-h / timeConstant);
        return filteredValue = kept * filteredValue + (1 - kept) * raw;
    }
}
