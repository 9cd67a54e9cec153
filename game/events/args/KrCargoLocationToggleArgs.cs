/*
 * Pairs a piece of cargo with a location for CargoLocationToggle, with value giving the toggle's
 * direction.
 */
namespace Kr.Events;

public sealed class KrCargoLocationToggleArgs(KrCargoManager.CargoRef cargoRef, KrLocation location, bool value) : KrEventArgs
{
    [KrEventParameter(0)] public KrCargoManager.CargoRef cargoRef = cargoRef;
    [KrEventParameter(1)] public KrLocation location = location;
    [KrEventParameter(2)] public bool value = value;
}
