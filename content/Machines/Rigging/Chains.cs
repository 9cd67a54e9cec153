namespace Kr.Content.Machines;

/// <summary>How far a machine reaches with its arm: who works over a fence is on the site behind it.</summary>
internal static class Chains
{
    /// <summary>The line from joint to joint of the parts.</summary>
    public static KrTransformChain[] Chain(this Rigging rig, params string[] parts) =>
        [new KrTransformChain { transformChain = Array.ConvertAll(parts, name => rig[name].Transform) }];
}
