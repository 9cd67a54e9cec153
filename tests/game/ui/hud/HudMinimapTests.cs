/*
 * Steers the HUD minimap through KrUIManager and KrEvents and reads the outcome from the shared
 * KrUIHUDController.Instance.minimap. Two tests look at the picture itself: the toggle and the
 * placing of a marker. The others deal with who leads the player: a mission (showMessage: false),
 * the player himself (showMessage: true) or a hint given to LeadPlayer. They set several ways one
 * after another, so the order of the calls decides which goal is present, which waits and which
 * comes back when the present one ends.
 */
using System.Numerics;
using Kr;
using Kr.Events;
using Kr.MachineSystem;
using Kr.UI;

namespace Game.Tests;

public sealed class HudMinimapTests : UiFixture
{
    [Fact]
    public void A_map_put_away_before_the_hud_first_appears_stays_away()
    {
        KrUIHUDController hud = KrUIHUDController.Instance!;
        hud.minimap.ToggleMinimap(); // the machine that the player left was at work
        // The HUD is enabled after the toggle, because its first appearance must not set the alpha
        // back to 1. The second toggle then shows that the map is hidden and not stuck.
        hud.EnableController(true);
        Frames();
        Assert.Equal(0, hud.minimap.cGroup.Alpha);
        hud.minimap.ToggleMinimap();
        Assert.Equal(1, hud.minimap.cGroup.Alpha);
    }

    /// <summary>
    /// The offset doesn't grow evenly with the distance: 50 to the east gives 35, but 300 gives 140
    /// and not six times 35, which is 210.
    /// </summary>
    [Theory]
    [InlineData(0, 300, 0, 140, 0, 1)]
    [InlineData(300, 0, 140, 0, 1, 0)] // on the rim, the icon's head points away from the middle
    [InlineData(50, 0, 35, 0, 0, 1)] // near by it stands upright
    public void A_place_is_seen_in_its_direction(float east, float north, float x, float y, float headX, float headY)
    {
        KrUIMinimapItem marker = KrUIMinimapItem.Build(KrUIHUDController.Instance!.minimap.itemRoot.Object);
        marker.targetPosition = new(east, 0, north);
        marker.Place(Vector3.Zero, heading: 0, innerRadius: 100);
        // Turning the unit Y vector by the marker's rotation tells where its head points: (0, 1)
        // is upright, (1, 0) is turned to the right.
        Vector3 head = Vector3.Transform(Vector3.UnitY, marker.rTrans.LocalRotation);
        Assert.Equal(new(x, y), Rounded(marker.rTrans.AnchoredPosition));
        Assert.Equal(new(headX, headY), Rounded(new(head.X, head.Y)));
    }

    /// <summary>
    /// Rounding takes away the small errors of the rotation, since the results are compared
    /// exactly. Adding 0f makes a negative zero a plain one.
    /// </summary>
    private static Vector2 Rounded(Vector2 place) => new(MathF.Round(place.X, 2) + 0f, MathF.Round(place.Y, 2) + 0f);

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)] // another machine of the company has been put there
    [InlineData(false, true)] // a mission leads there, and tells by itself what comes next
    public void Whoever_has_set_a_way_hears_that_he_is_there(bool isOwnWay, bool isDriven)
    {
        var goal = new KrLocation { type = KrLocationType.Bank };
        KrUIManager.ShowNavigationIndicator(goal, showMessage: isOwnWay);
        Pass(4); // until the notice that the way is marked has gone
        KrEvents.MachineLocationToggle.Fire(null, new(isDriven ? null! : new(), goal, true));
        Pass(0.5f);
        // The way ends in all three cases, but the message opens for (true, true) alone.
        Assert.False(KrUIHUDController.Instance!.minimap.IsNavigationActive);
        Assert.Equal(isOwnWay && isDriven, KrUIWindowController.Instance.messageWindow.IsOpen);
    }

    [Fact]
    public void A_hint_waits_until_the_player_has_come_to_the_end_of_a_way_of_his_own()
    {
        IdleManager.Add<KrLocationManager>();
        KrUIMinimap map = KrUIHUDController.Instance!.minimap;
        var bank = new KrLocation { type = KrLocationType.Bank, center = new(100, 0, 0) };
        var hint = new Vector3(0, 0, 50);
        KrUIManager.ShowNavigationIndicator(bank, showMessage: true);
        KrUIManager.LeadPlayer(hint);
        // The hint came later and still doesn't replace the player's way; it becomes the goal when
        // that way is closed.
        Assert.Equal((bank, bank.center), (map.TargetLocation, map.Goal));
        KrUIManager.CloseNavigationIndicator(showMessage: false);
        Assert.Equal((true, hint), (map.LeadsPlayer, map.Goal));
        KrUIManager.ShowNavigationIndicator(bank, showMessage: true);
        // EndLead drops the waiting hint and leaves the bank as the goal.
        KrUIManager.EndLead();
        Assert.Equal((true, bank.center), (map.LeadsPlayer, map.Goal));
        KrUIManager.ShowNavigationIndicator(bank, showMessage: false); // by a mission
        KrUIManager.LeadPlayer(hint);
        KrUIManager.EndLead();
        // A way set by a mission doesn't make the hint wait, and it isn't taken up again when the
        // hint ends.
        Assert.False(map.LeadsPlayer);
    }

    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, true)] // he has come to the end of his way
    [InlineData(false, true, false)] // the mission has gone on meanwhile
    public void A_mission_leads_on_after_a_way_of_the_players_own(bool hasArrived, bool isMissionDone, bool leadsOn)
    {
        KrUIMinimap map = KrUIHUDController.Instance!.minimap;
        var dealer = new KrLocation { type = KrLocationType.VehicleTrader, center = new(100, 0, 0) };
        var bank = new KrLocation { type = KrLocationType.Bank, center = new(0, 0, 100) };
        var merchant = new KrLocation { type = KrLocationType.BuildingMerchant, center = new(0, 0, 50) };
        KrUIManager.ShowNavigationIndicator(dealer, showMessage: false);
        // The second way of the player's own replaces the first, so the merchant must not come
        // back later. The dealer, set by the mission, is what waits behind the bank.
        KrUIManager.ShowNavigationIndicator(merchant, showMessage: true);
        KrUIManager.ShowNavigationIndicator(bank, showMessage: true);
        Assert.Equal((bank, bank.center), (map.TargetLocation, map.Goal));
        // Naming the dealer ends the mission's way while the bank is still the goal; without a
        // location, the present way is closed.
        if (isMissionDone) KrUIManager.CloseNavigationIndicator(dealer, showMessage: false);
        if (hasArrived) KrEvents.MachineLocationToggle.Fire(null, new(null!, bank, true));
        else KrUIManager.CloseNavigationIndicator(showMessage: true);
        Assert.Equal((leadsOn, leadsOn ? dealer : null), (map.LeadsPlayer, map.TargetLocation));
        if (leadsOn) Assert.Equal(dealer.center, map.Goal);
        // One more close must leave nothing, which would fail if the merchant were still waiting
        // behind the dealer.
        KrUIManager.CloseNavigationIndicator(showMessage: true);
        Assert.False(map.LeadsPlayer);
    }

    [Fact]
    public void Only_the_end_of_the_present_way_is_marked()
    {
        KrUIMinimap map = KrUIHUDController.Instance!.minimap;
        var bank = new KrLocation { type = KrLocationType.Bank, center = new(100, 0, 0) };
        KrUIManager.ShowNavigationIndicator(bank, showMessage: true);
        Assert.True(bank.IsActiveWaypoint);
        // A bare point has no location, so the bank loses its mark and no target location is left,
        // though the player is still led.
        KrUIManager.ShowNavigationIndicator(new Vector3(0, 0, 50));
        Assert.False(bank.IsActiveWaypoint || map.IsTargetLocationSet);
    }

    [Fact]
    public void Nobody_is_led_to_the_site_of_a_mission_that_is_over()
    {
        IdleManager.Add<KrMachineManager>();
        IdleManager.Add<KrLocationManager>();
        var site = new KrLocation { uid = "Site", type = KrLocationType.MissionLocation };
        KrLocationManager.RegisterLocation(site);
        KrUIManager.ShowNavigationIndicator(site, showMessage: false);
        Assert.True(KrUIHUDController.Instance!.minimap.IsNavigationActive);
        // The way isn't closed by hand here: taking the site out of the location manager has to
        // end it.
        KrLocationManager.UnregisterLocation(site.uid);
        Assert.False(KrUIHUDController.Instance.minimap.IsNavigationActive);
    }
}
