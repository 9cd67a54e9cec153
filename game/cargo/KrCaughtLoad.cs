namespace Kr.MachineSystem;

/// <summary>
/// Stops a crane that would pull on although its load is caught. What has taken the hook away from the load may only go back.
/// </summary>
/// <param name="parts">All that moves the hook.</param>
internal sealed class KrCaughtLoad(KrMovementComponent[] parts)
{
    /// <summary>Metres of rope that a caught load pulls out before the crane stops.</summary>
    private const float Most = 0.8f;

    /// <summary>Less than this is only a load that swings.</summary>
    private const float Grows = 0.0005f;

    /// <summary>For each part the way in which it has pulled: -1, 1, or 0 for neither.</summary>
    private readonly int[] barred = new int[parts.Length];

    private float last;

    public bool IsCaught { get; private set; }

    /// <param name="pulledOut">Metres by which the load hangs further from the hook than its rope is long.</param>
    public void Watch(float pulledOut)
    {
        IsCaught = pulledOut > Most;
        bool isGrowing = pulledOut > last + Grows;
        last = pulledOut;
        for (int i = 0; i < parts.Length; i++)
        {
            if (!IsCaught) barred[i] = 0;
            else if (isGrowing && barred[i] == 0) barred[i] = MathF.Sign(parts[i].Push);
            if (barred[i] > 0) parts[i].blockPositiveInput = true;
            if (barred[i] < 0) parts[i].blockNegativeInput = true;
        }
    }
}
