namespace Kr;

public enum KrFPSLevel : byte { Normal = 0, Warning = 1, Critical = 2 }

/// <summary>The frame rate of the last second, with its limits and the mean of the last minute.</summary>
public struct KrFPS(int warningLevel, int criticalLevel, int sampleAmount)
{
    public int current;
    public int milliSeconds;
    public int min = int.MaxValue;
    public int max;
    public int last;
    public int averange;
    public readonly int warningLevel = warningLevel;
    public readonly int criticalLevel = criticalLevel;
    public KrFPSLevel level = KrFPSLevel.Normal;
    public readonly int[] samples = new int[sampleAmount];

    /// <summary>How many samples were taken; they go round.</summary>
    public int currentSample;
}
