using Kr.Persistence;

namespace Kr.MachineSystem;

/// <summary>A dealer brings a new machine to the homebase, for the price that he has told, wherever in his yard it stands.</summary>
public static class HomeDelivery
{
    private static KrLocation? Home => KrLocationManager.Instance.GetLocation(KrLocationManager.Instance.LastHomebase);

    /// <summary>Null if he can't bring it.</summary>
    public static int? PriceOf(KrMachine.MachineData machine, string dealer)
    {
        KrLocationManager places = KrLocationManager.Instance;
        if (machine.type == KrMachineType.Stationary || Home is not { } home || places.GetLocation(dealer) is not { } yard) return null;
        return KrMachine.DeliveryCost(machine.machineID, yard.center, home, home.center);
    }

    /// <summary>Whoever has too little for it pays what there is. Without room at home the machine stays, and nothing is paid.</summary>
    public static bool Bring(KrMachine machine, int price)
    {
        bool isThere = machine.SetToLocation(
            Home, includeGlobalPoints: true, calcDeliveryCost: false, SetObjectParams.ClearResetStore, instant: true);
        if (isThere) KrMachine.PayDelivery(Math.Min(price, KrProfileManager.ActiveProfile.PlayerMoney));
        return isThere;
    }
}
