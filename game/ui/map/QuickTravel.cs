using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>Brings the player's machine to a place that he has chosen on the map or in the list of places.</summary>
public static class QuickTravel
{
    /// <summary>From this share of the company's money on, a slip of the finger would hurt: the player is asked first.</summary>
    private const float LargeShare = 0.1f;

    /// <summary>The way home costs nothing.</summary>
    public static int CostTo(KrLocation place) => place.type == KrLocationType.Homebase ? 0
        : KrMachineManager.CurrentMachine!.CalculateJumpCosts(place, includeGlobalPoints: true, SetObjectParams.ResetStore, instant: false);

    /// <summary>Without money or room there the player is told why.</summary>
    /// <param name="price">As it was shown. To ask once more in the same frame would find the place taken, for it was kept free.</param>
    /// <param name="onMoved">Called when the machine has left for the place.</param>
    public static void Go(KrLocation place, int price, Action? onMoved = null)
    {
        int money = KrProfileManager.ActiveProfile.PlayerMoney;
        if (price > money || price <= money * LargeShare)
        {
            Move(place, onMoved);
            return;
        }
        KrUIWindowController.ShowConfirmWindow(KrTextManager.GetTranslation(place.type),
            Written.Labelled(KrText.jumpToLocation.Translate(), MoneyText.Paid(price)), () => Move(place, onMoved), actionCancel: null);
    }

    private static void Move(KrLocation place, Action? onMoved)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        bool wasThere = machine.data.IsOnLocation(place.uid);
        bool hasMoved = machine.SetToLocation(place, includeGlobalPoints: true,
            calcDeliveryCost: place.type != KrLocationType.Homebase, SetObjectParams.ResetStore, instant: false);
        if (!hasMoved) return;
        // It was only put in order there, which looks as if nothing had happened.
        if (wasThere) KrUIWindowController.ShowMessageWindow(KrText.jumpAlreadyThere);
        onMoved?.Invoke();
        KrAchievementManager.IncreaseAchievement(KrAchievements.LocationJumper, 1);
    }
}
