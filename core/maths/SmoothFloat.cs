/*
 * Keeps the samples in a ring with their running sum, so a new value costs the same work at every
 * size.
 */
namespace Kr;

/// <summary>The average of the latest samples.</summary>
[Unused]
public sealed class SmoothFloat(int size)
{
    private float[] samples = new float[Math.Max(size, 0)];
    private float sum, average;
    private int next, count;

    public float GetValue() => average;

    public void SetValue(float value)
    {
        if (samples.Length == 0)
        {
            average = value;
            return;
        }
        // In a full ring, next points at the oldest sample, which must leave the sum before it is
        // overwritten: at size 3, the values 1, 2, 3 and then 7 give 6 - 1 + 7 = 12, so 4.
        if (count == samples.Length) sum -= samples[next];
        else count++;
        samples[next] = value;
        next = (next + 1) % samples.Length;
        sum += value;
        average = sum / count;
    }

    public void Reset()
    {
        // Old samples may stay in the array, since with count at 0 they are overwritten before
        // they could be subtracted.
        sum = 0;
        average = 0;
        next = 0;
        count = 0;
    }

    /// <summary>Goes on from the present average.</summary>
    public void Resize(int targetSize)
    {
        targetSize = Math.Max(targetSize, 0);
        if (targetSize == samples.Length) return;
        float last = average;
        samples = new float[targetSize];
        Reset();
        SetValue(last);
    }
}
