namespace Kr;

/// <summary>Sums of money are whole and stay at the limits of their type instead of running over.</summary>
public static class KrMoney
{
    public static int Add(int a, long b) => (int)Math.Clamp(a + b, int.MinValue, int.MaxValue);

    /// <summary>Halves go to the even neighbour.</summary>
    public static int Round(float amount) => (int)MathF.Round(amount);
}
