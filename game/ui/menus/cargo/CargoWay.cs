using Kr.Localization;

namespace Kr.UI;

/// <summary>Something that can be done with pieces of a cargo, such as to buy them for the warehouse.</summary>
/// <param name="Name">May name the number of pieces that are wanted there: {0}.</param>
/// <param name="Price">What it costs for a number of pieces, or brings if it is negative.</param>
/// <param name="Do">Does it with a number of pieces.</param>
/// <param name="Obstacle">Why it can't be done now; null when it can.</param>
/// <param name="Delivery">How much of the price is for bringing them there.</param>
/// <param name="Wanted">How many pieces a mission still needs there.</param>
/// <param name="Room">How many find room there.</param>
/// <param name="IsUnpaid">The job pays no wage for what others do.</param>
public sealed record CargoWay(
    KrText Name, string Icon, Func<int, int> Price, Action<int> Do, CargoObstacle? Obstacle = null, int Wanted = 0,
    Func<int, int>? Delivery = null, int Room = int.MaxValue, bool IsUnpaid = false);
