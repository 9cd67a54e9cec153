namespace Kr.Content.Missions;

/// <summary>The numbers of a digger's parts, by which missions and saved games name them before any machine is there.</summary>
internal sealed record Digger(int Boom, int Stick, int Bucket)
{
    public static readonly Digger Excavator = new(20, 30, 40), Backhoe = new(41, 42, 43);
}
