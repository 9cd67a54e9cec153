/*
 * Checks which entries the menu of a location offers, which of them are switched off, and what the
 * entry for a lent machine does. MenuOf builds a menu for a uid, Offered turns its entries into
 * one line of text to compare, and Choose calls an entry's callback. The entries are asked for
 * anew at each step, because they follow the company's progress and the machine being driven.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Game.Tests;

public sealed class LocationMenuTests : LocationFixture
{
    /// <summary>
    /// The uid and the lent machines are set while the component is being added, so that they are
    /// there when Init runs.
    /// </summary>
    private static KrLocationContextMenu MenuOf(string uid, params KrMachine.MachineID[] lent)
    {
        var holder = new SceneObject("menu", Locations.Object);
        holder.Add<BoxCollider>();
        KrLocationContextMenu menu = holder.Add<KrLocationContextMenu>(made =>
        {
            made.locationUID = uid;
            made.locationBoundMachines = lent;
        });
        menu.Init();
        return menu;
    }

    /// <summary>
    /// Keeps the menu's order and marks a disabled entry, as in "Location_SignLease (off)". A
    /// changed order therefore fails a test too.
    /// </summary>
    private static string Offered(KrLocationContextMenu menu) =>
        string.Join(", ", menu.GetContextItems().Select(static item => $"{item.Function}{(item.itemEnabled ? "" : " (off)")}"));

    [Fact]
    public void Homebases_are_leased_one_after_the_other()
    {
        Place("HomebaseEVO3", KrLocationType.Homebase, new(2500, 10, 500));
        KrLocationContextMenu menu = MenuOf("HomebaseEVO3");

        Assert.False(menu.IsActive);
        Assert.Equal($"{Function.Location_SignLease} (off)", Offered(menu));

        // The lease for the third stage opens once the second is unlocked and the barriers are
        // open up to the third. When the third is unlocked itself, the lease gives way to the
        // entries of a base in use.
        Profile.PlayerUnlockedEVOStage = KrEVOStage.EVO2;
        Profile.PlayerUnlockedEvoStageBarriers = KrEVOStage.EVO3;
        Assert.True(menu.IsActive);
        Assert.Equal($"{Function.Location_SignLease}", Offered(menu));

        Profile.PlayerUnlockedEVOStage = KrEVOStage.EVO3;
        Assert.Equal($"{Function.Location_OpenLocation}, {Function.Location_CoffeeBreak}", Offered(menu));
    }

    [Fact]
    public void A_lent_machine_comes_and_goes_by_the_same_button()
    {
        KrLocationContextMenu menu = MenuOf(Home, LentCar);
        Move(500, 520);
        Assert.EndsWith($"{Function.Location_SpawnLocationBoundMachine}", Offered(menu));

        Choose(menu);
        AwaitLoadingScreen();
        Assert.Equal(LentCar, KrMachineManager.CurrentMachineID);
        Assert.EndsWith($"{Function.Location_SpawnLocationBoundMachine} (off)", Offered(menu));
        // The entry is off while the lent machine is being driven. Its callback is called all the
        // same and must leave the machine there, still as PermanentRent.
        Choose(menu);
        Assert.Equal(KrMachineExistence.PermanentRent, Entry(LentCar).machineExistence);

        // Only from another machine does the same entry send the lent one back, which shows as
        // None in its fleet entry.
        Fleet.SwitchMachineInstant(Fleet.GetMachine(Digger)!);
        Frames(1);
        Choose(menu);
        Frames(2);
        Assert.Equal(KrMachineExistence.None, Entry(LentCar).machineExistence);
    }

    /// <summary>
    /// Calls the callback without looking at itemEnabled. Single throws if the entry is missing or
    /// there twice.
    /// </summary>
    private static void Choose(KrLocationContextMenu menu) =>
        menu.GetContextItems().Single(static item => item.Function == Function.Location_SpawnLocationBoundMachine).callback();

    [Fact]
    public void A_second_menu_for_a_place_does_not_stop_the_game()
    {
        Place("Bank", KrLocationType.Bank, new(200, 10, 200)).Discover(false);
        KrLocationContextMenu first = MenuOf("Bank");
        Assert.Equal($"{Function.Location_OpenLocation}", Offered(first));
        // The second request must give the same single entry, not a list that has grown.
        Assert.Equal($"{Function.Location_OpenLocation}", Offered(first));
        Assert.True(first.IsActive);
        // A uid that no location has must get through Init without an exception and leave the menu
        // inactive.
        Assert.False(MenuOf("Nowhere").IsActive);
    }
}
