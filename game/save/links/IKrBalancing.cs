namespace Kr.Persistence;

/// <summary>How fast the player rises. Implemented by the balancing manager.</summary>
public interface IKrBalancing
{
    private static readonly int[] standardTable = [.. Enumerable.Range(1, 20).Select(static level => 250 * level * (level + 1))];

    int MaxPlayerLevel => 20;

    /// <summary>Entry n is the experience that ends level n.</summary>
    int[] ExperienceTable => standardTable;
}
