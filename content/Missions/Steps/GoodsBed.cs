using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The bed for goods of the truck in which the player sits, or of its trailer.</summary>
internal static class GoodsBed
{
    public static bool IsPlayers => Find();

    /// <summary>Something stands on it.</summary>
    public static bool IsLoaded => Find() is var bed && bed && bed.HasCargoObjects;

    /// <summary>A piece of that kind can still be put onto it.</summary>
    public static bool HasRoomFor(string kind) =>
        Find() is var bed && bed && KrCargoManager.Instance.GetCargoData(kind) is { } goods && bed.CountRoomFor(goods.dimensions) > 0;

    /// <summary>A piece of that kind finds room while nothing else stands there.</summary>
    public static bool IsLargeEnoughFor(string kind) =>
        Find() is var bed && bed && KrCargoManager.Instance.GetCargoData(kind) is { } goods && !bed.IsTooLarge(goods.dimensions);

    private static KrCargoAreaMobile? Find()
    {
        if (KrMachineManager.CurrentMachine is not { } machine || !machine) return null;
        KrCargoAreaMobile? own = machine.CargoArea;
        if (own) return own;
        KrMachine? trailer = machine.ConnectedPassiveMachine;
        KrCargoAreaMobile? towed = trailer ? trailer.CargoArea : null;
        return towed ? towed : null;
    }
}
