namespace Kr.Content.Machines;

/// <summary>What the dealer knows of a machine.</summary>
/// <param name="Model">The name that follows the maker's.</param>
public sealed record CatalogueRow(KrMachine.MachineID Id, KrMachine.ManufacturerID Maker, string Model)
{
    /// <summary>The stage and the player's level that unlock it. One of level 0 never wears.</summary>
    public KrEVOStage Stage { get; init; } = KrEVOStage.EVO1;
    public required int Level { get; init; }

    public required int Price { get; init; }

    /// <summary>Empty. Masses and forces follow from it.</summary>
    public required float Tonnes { get; init; }

    /// <summary>Each month; a two-hundredth of the price unless given.</summary>
    public int? Upkeep { get; init; }

    /// <summary>What its transport costs; goes by its weight unless given.</summary>
    public int? Delivery { get; init; }

    /// <summary>The first is the main one.</summary>
    public required KrMachine.MachineData.FunctionCategory[] Jobs { get; init; }

    /// <summary>Not for sale.</summary>
    public bool IsHidden { get; init; }

    /// <summary>Belongs to places that lend it.</summary>
    public bool IsLocationBound { get; init; }

    /// <summary>Its place among the machines with which a company begins: the player sits in number 1. 0 for the others.</summary>
    public int InFirstFleet { get; init; }

    /// <summary>Its place among the machines on the test track, or 0.</summary>
    public int OnTestTrack { get; init; }
}
