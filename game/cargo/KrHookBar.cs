namespace Kr.MachineSystem;

/// <summary>Stops a crane that would take its hook further to where it can't go. What has led there may only go back.</summary>
/// <param name="parts">All that moves the hook.</param>
internal sealed class KrHookBar(KrMovementComponent[] parts)
{
    /// <summary>For each part the way in which it has pushed: -1, 1, or 0 for neither.</summary>
    private readonly int[] barred = new int[parts.Length];

    /// <param name="isBeyond">The hook is where it can't be.</param>
    /// <param name="isGoingOn">And it goes still further.</param>
    public void Watch(bool isBeyond, bool isGoingOn)
    {
        for (int i = 0; i < parts.Length; i++)
        {
            if (!isBeyond) barred[i] = 0;
            else if (isGoingOn && barred[i] == 0 && !parts[i].IsAutoMoving) barred[i] = MathF.Sign(parts[i].Push);
            if (barred[i] > 0) parts[i].blockPositiveInput = true;
            if (barred[i] < 0) parts[i].blockNegativeInput = true;
        }
    }
}
