namespace Kr.Persistence;

/// <summary>A machine's record under an older name.</summary>
public sealed class KrVehiclePersistence : KrMachinePersistence;
