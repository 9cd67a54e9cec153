namespace Kr.Content.Missions;

/// <summary>Numbers of the parts that missions mean; each family of machines uses the same.</summary>
internal static class MachineParts
{
    /// <summary>Of excavators.</summary>
    public const int House = 10, Boom = 20, Stick = 30, Bucket = 40;

    /// <summary>What an excavator's bucket holds.</summary>
    public const int BucketLoad = 41;
}
