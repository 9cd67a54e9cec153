namespace Kr.Threading;

/// <summary>Finds the n-th prime number: work that keeps a thread busy as long as you like.</summary>
[Unused]
public sealed class KrCalculatePrimeNumbersJob(int count, Action<KrJob>? callback) : KrJob(count, callback)
{
    public long result;

    public override void Execute() => result = FindPrimeNumber((int)parameters);

    public static long FindPrimeNumber(int n)
    {
        long candidate = 1;
        for (int found = 0; found < n;)
        {
            candidate++;
            if (IsPrime(candidate)) found++;
        }
        return candidate;
    }

    private static bool IsPrime(long candidate)
    {
        for (long divisor = 2; divisor * divisor <= candidate; divisor++)
        {
            if (candidate % divisor == 0) return false;
        }
        return true;
    }
}
