/*
 * Tests the context menu of machines: which entries it offers in which situation, and what
 * choosing one does. Tests buy machines through the fixture, compare the offered entries as text
 * through Offers, and call an entry's callback through Choose. Where a choice opens a question,
 * nothing is carried out until the test calls Accept, so the state is often checked both before
 * and after. Some tests make a second menu for a machine by hand, because its parts were added or
 * changed after it was built.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Game.Tests;

public sealed class FleetMenuTests : FleetFixture
{
    /// <summary>
    /// The unlock is reached through a static member and some tests switch it on, so each test
    /// starts by locking it again.
    /// </summary>
    public FleetMenuTests() => KrSkillSystem.SkillProperties.UnlockVirtualAssistantWorker(false);

    private static KrMachineContextMenu Menu(KrMachine.MachineID id) => Fleet.GetMachine(id)!.ContextMenu!;

    /// <summary>Disabled entries are in brackets.</summary>
    private static string Offers(KrMachine.MachineID id) => string.Join(' ', Menu(id).GetContextItems()
        .Select(item => item.itemEnabled ? $"{item.itemIndex}{item.Function}" : $"({item.itemIndex}{item.Function})"))
        .Replace("Machine_", "");

    /// <summary>
    /// Throws if the entry is missing, disabled or there twice, so each choice also checks that it
    /// was offered.
    /// </summary>
    private static void Choose(KrMachine.MachineID id, Function function) =>
        Menu(id).GetContextItems().Single(item => item.Function == function && item.itemEnabled).callback();

    [Fact]
    public void The_ring_offers_what_makes_sense_now()
    {
        Own(Digger, Loader, Trailer);

        // The player sits in the digger, so it offers a reset where the loader offers to switch.
        // Coupling is in brackets because no other half is in reach.
        Assert.Equal("4ResetMachine (2ConnectCoupling) 1StoreMachine 7ShowMachineInfo", Offers(Digger));
        Assert.Equal("0SwitchMachine 1StoreMachine 7ShowMachineInfo", Offers(Loader));
        Assert.Equal("(2ConnectCoupling) 1StoreMachine 3ShowTransportInfo 7ShowMachineInfo", Offers(Trailer));
        Assert.True(Menu(Loader).Priority > Menu(Trailer).Priority);

        // Only the data entry is changed, and the menu follows at the next call: index 1 turns
        // from storing into returning and is gone for a temporary machine.
        Entry(Loader).machineExistence = KrMachineExistence.Rented;
        Assert.Equal("0SwitchMachine 1ReturnMachine 7ShowMachineInfo", Offers(Loader));
        Entry(Loader).machineExistence = KrMachineExistence.Temporary;
        Assert.Equal("0SwitchMachine 7ShowMachineInfo", Offers(Loader));
    }

    /// <summary>Meanwhile it may have come to its feet by itself.</summary>
    [Fact]
    public void Who_was_told_to_set_his_machine_upright_is_not_asked_whether_he_means_it()
    {
        Own(Digger);
        Transform body = Fleet.GetMachine(Digger)!.MainTransform!;
        // Buying and entering may already have shown something, and the checks below count from
        // here.
        Shown.Clear();
        Choose(Digger, Function.Machine_ResetMachine);
        Assert.Equal(["window"], Shown);

        // Tipped by 80 degrees, the machine lies almost on its side. After 120 frames, or 2.4
        // seconds, the player gets a message and no second window.
        body.Rotation = Turn.Euler(0, 0, 80);
        Frames(120);
        Assert.Equal(["window", "message"], Shown);
        body.Rotation = Quaternion.Identity;
        Frames(1);
        // The machine stands upright again, yet this choice must not ask. The only window is the
        // one from the first choice.
        Choose(Digger, Function.Machine_ResetMachine);
        Assert.Single(Shown, static what => what == "window");
    }

    /// <summary>"Let the helper follow you" did nothing, and nobody said why.</summary>
    [Fact]
    public void A_helper_is_offered_only_where_there_is_somebody_to_follow()
    {
        Own(Digger, Loader);
        KrMachine helper = Fleet.GetMachine(Loader)!;
        KrMachineAutoPilot pilot = helper.Object.Add<KrMachineAutoPilot>(part => part.machine = helper);
        // The pilot was added after the machine was built, so it has to be connected by hand
        // before HasAutoPilot answers true.
        helper.ConnectComponents([pilot], null, Vector3.Zero, Quaternion.Identity);
        Frames(2);
        Assert.True(helper.HasAutoPilot);
        KrMachineContextMenu menu = new SceneObject("menu").Add<KrMachineContextMenu>(part => part.machine = helper);
        menu.InitComponent();
        Assert.True(IsOffered());
        // From here each condition is broken by itself and put right before the next: nobody to
        // follow, the helper being transported, the helper left in a working state.
        Fleet.machineHandler.currentMachine = null; // he has stored it
        Assert.False(IsOffered());
        Fleet.machineHandler.currentMachine = Fleet.GetMachine(Digger);
        helper.IsInTransportMode = true;
        Assert.False(IsOffered());
        helper.IsInTransportMode = false;
        Assert.True(IsOffered());
        helper.lastActiveState = KrMachineState.Function1; // he has left it on its legs
        Assert.False(IsOffered());

        // Looks only for the function, so a disabled entry would count as offered too.
        bool IsOffered() => menu.GetContextItems().Exists(static item => item.Function == Function.Machine_EnableAutoPilot);
    }

    /// <summary>A tool of which the menu knows nothing.</summary>
    private sealed class Sprinkler : KrMachineComponent, IKrContextMenuPart
    {
        public bool IsOn { get; private set; }

        /// <summary>
        /// Asks for index 1, which storing the machine already holds, so the menu has to move this
        /// entry to another one.
        /// </summary>
        public void OfferToDriver(KrMachineContextMenu menu) =>
            menu.OfferWhereFree(menu.Entry(1, KrSprite.x50_Icons_Settings, KrText.togglePaving,
                Function.Machine_EnableAutoInput, () => IsOn = true));
    }

    [Fact]
    public void A_new_tool_brings_its_own_entry()
    {
        Own(Digger, Loader);
        KrMachine digger = Fleet.GetMachine(Digger)!;
        // Must be there before InitComponent is called on the new menu.
        Sprinkler tool = digger.Object.Add<Sprinkler>();
        var menu = new SceneObject("menu").Add<KrMachineContextMenu>(part => part.machine = digger);
        menu.InitComponent();

        List<KrUIContextMenu.KrUIContextMenuItem> offered = menu.GetContextItems();
        KrUIContextMenu.KrUIContextMenuItem sprinkle = offered.Single(IsSprinkler);
        sprinkle.callback();
        Assert.True(tool.IsOn);
        // Storing keeps index 1, and the next check shows that the tool's entry shares its index
        // with no other.
        Assert.Equal(Function.Machine_StoreMachine, offered.Single(static entry => entry.itemIndex == 1).Function);
        Assert.Single(offered, entry => entry.itemIndex == sprinkle.itemIndex);
        // The tool is offered to the driver only, so its entry goes when the player changes to the
        // loader.
        Fleet.SwitchMachineInstant(Fleet.GetMachine(Loader)!);
        Assert.DoesNotContain(menu.GetContextItems(), IsSprinkler);

        static bool IsSprinkler(KrUIContextMenu.KrUIContextMenuItem entry) => entry.Function == Function.Machine_EnableAutoInput;
    }

    [Fact]
    public void A_trailer_in_reach_is_coupled_from_either_side()
    {
        Own(Truck, Trailer);
        KrMachineCouplingActive hitch = Fleet.GetMachine(Truck)!.GetInChildren<KrMachineCouplingActive>()!;
        KrMachineCouplingPassive pin = Fleet.GetMachine(Trailer)!.GetInChildren<KrMachineCouplingPassive>()!;
        // Reports the pin as in reach directly, without driving the truck up to the trailer.
        hitch.SetTriggeredCoupling(pin);

        // Connecting goes through the trailer's menu and disconnecting through the truck's, so
        // both sides are tried.
        Choose(Trailer, Function.Machine_ConnectCoupling);
        Assert.True(hitch.IsConnected);
        Choose(Truck, Function.Machine_DisconnectCoupling);
        Assert.False(hitch.IsConnected || pin.IsConnected);
    }

    [Fact]
    public void Entering_and_storing_ask_the_manager()
    {
        Own(Digger, Loader);
        Choose(Loader, Function.Machine_SwitchMachine);
        Assert.Equal(Loader, KrMachineManager.CurrentMachineID);

        Choose(Digger, Function.Machine_StoreMachine);
        // The choice has only opened a question. The machine is still there until the player
        // agrees.
        Assert.True(Fleet.GetMachine(Digger));
        Accept!();
        Assert.Equal(KrMachineExistence.Stored, Entry(Digger).machineExistence);
    }

    [Fact]
    public void A_load_is_sold_for_half_its_price_once_the_player_agrees()
    {
        Own(Digger, Loader);
        KrBulkCargoComponent bed = Fleet.GetMachine(Loader)!.GetInChildren<KrBulkCargoComponent>()!;
        bed.FillState = 0.5f;
        // Even with a load on the bed nothing is offered while the assistant is locked.
        Assert.DoesNotContain("Bulk", Offers(Loader));
        KrSkillSystem.SkillProperties.UnlockVirtualAssistantWorker(true);
        int money = Profile.PlayerMoney;

        Choose(Loader, Function.Machine_SellBulkCargo);
        // While the question is open no money has moved, but the bed counts as in use. Agreeing
        // pays 5.000 and frees it.
        Assert.Equal((money, true), (Profile.PlayerMoney, bed.InUse));
        Accept!();

        Assert.Equal((money + 5_000, false), (Profile.PlayerMoney, bed.InUse));
        // The entry stays in the menu after the sale but is disabled, as the bed is now empty.
        Assert.Contains("(5SellBulkCargo)", Offers(Loader));
    }

    [Theory]
    [InlineData(30_000, true)]
    [InlineData(29_999, false)]
    public void An_asphalt_bed_is_filled_for_exactly_its_price(int money, bool isFilled)
    {
        KrSkillSystem.SkillProperties.UnlockVirtualAssistantWorker(true);
        Own(Digger);
        KrMachine digger = Fleet.GetMachine(Digger)!;
        KrBulkCargoComponent bed = digger.GetInChildren<KrBulkCargoComponent>()!;
        bed.canLoadMaterials = [GroundType.ASPHALT_HOT_CARGO, GroundType.ASPHALT_OLD_CARGO];
        KrMachineContextMenu menu = new SceneObject("menu").Add<KrMachineContextMenu>(part =>
        {
            part.machine = digger;
            part.machineState = KrMachineState.Always;
        });
        menu.InitComponent();
        // Comes after Own, because buying the digger would change the sum.
        Profile.AdjustPlayerMoney(money - Profile.PlayerMoney);

        // Unlike Choose, this does not ask whether the entry is enabled, so the callback runs for
        // the player who is one short as well.
        menu.GetContextItems().Single(item => item.Function == Function.Machine_FillBulkCargo).callback();
        // The bed takes 20 m³, which makes 30.000. The call is conditional because Accept is null
        // if no question was asked, and then bed and money must be unchanged.
        Accept?.Invoke(); // 25 m³ × 0.8 at 1.500

        Assert.Equal(isFilled ? 1 : 0, bed.FillState);
        Assert.Equal(isFilled ? 0 : money, Profile.PlayerMoney);
    }

    [Fact]
    public void A_machine_rides_on_a_deck_that_has_a_place_for_it()
    {
        Own(Truck, Trailer, Digger);
        KrMachine digger = Fleet.GetMachine(Digger)!, trailer = Fleet.GetMachine(Trailer)!;
        KrMachineTransportArea deck = trailer.OwnTransportArea!;
        digger.GetInChildren<KrMachineCouplingActive>()!.couplingType = KrMachineCoupling.KrCouplingType.Dumper; // can't pull the trailer
        // Both stand at the same x and z, the digger two metres higher, which is where the deck
        // begins.
        trailer.SetObject(new(700, 10, 700), Turn.Euler(0, 90, 0), SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);
        digger.SetObject(new(700, 12, 700), Turn.Euler(0, 90, 0), SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);
        Fleet.SwitchMachineInstant(digger);
        // The deck has to notice the digger before the menu can offer to fix it there.
        Frames(3);
        Assert.Equal([digger], deck.triggeredMachines);
        Assert.Contains("3FixateMachine", Offers(Digger));

        Choose(Digger, Function.Machine_FixateMachine);
        Assert.True(digger.IsInTransportMode && deck.ContainsFixatedMachine(digger));
        // The place lies one metre ahead on the deck's z axis. Turned by 90 degrees this points
        // along x, so 700 becomes 701.
        Assert.True(Vector3.Distance(new(701, 12, 700), digger.GetPosition()) < 0.01f);
        Assert.StartsWith("3ReleaseMachine", Offers(Digger));

        // Only the trailer is moved, and the digger has to come along. With the turn gone, the
        // metre lies along z again: (800, 12, 701).
        trailer.SetObject(new(800, 10, 700), Quaternion.Identity, SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);
        Assert.True(Vector3.Distance(new(800, 12, 701), digger.GetPosition()) < 0.01f);
        Choose(Digger, Function.Machine_ReleaseMachine);
        Assert.False(digger.IsInTransportMode || deck.ContainsFixatedMachine(digger));
    }
}
