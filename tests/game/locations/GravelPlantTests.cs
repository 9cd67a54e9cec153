/*
 * Checks that a gravel plant pays for what is tipped into it and charges for what is poured out of
 * it. The constructor lays out one place, "Pit", with a tip bound to it by uid and the driven
 * machine in its middle; tests for buying hang a chute over or beside the machine's bed. Money
 * moves some seconds after the material, so the tests step the clock with Frames and read Earned
 * before and after that delay. Other events, such as leaving the Pit, a reset, a restart or a
 * pause, must settle the account at once.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Game.Tests;

public sealed class GravelPlantTests : LocationFixture
{
    private readonly KrGravelPlantGatherer tip;

    public GravelPlantTests()
    {
        // The Pit reaches from 280 to 320 on both axes. The tip finds it by uid, so the place
        // comes first, and the machine drives in only when the tip is ready.
        Place("Pit", KrLocationType.GravelPlant, new(300, 10, 300), width: 40);
        tip = new SceneObject("tip", Locations.Object).Add<KrGravelPlantGatherer>(static area => area.gravelPlantUId = "Pit");
        tip.Init();
        Move(300, 300);
    }

    /// <summary>
    /// Profit since the start, which holds only while the company begins with 300,000. It turns
    /// negative when gravel is bought.
    /// </summary>
    private int Earned => Profile.PlayerMoney - 300_000;

    /// <summary>
    /// The wait begins anew with each load. The check for zero comes 4 s after the first half but
    /// only 2 s after the second; 1.5 s later the wait is over and both halves are paid together,
    /// 375 for one unit of sand. The last 4 s show that it is not paid twice.
    /// </summary>
    [Fact]
    public void A_load_is_paid_when_no_more_comes()
    {
        tip.AddVolume(0.5f, GroundType.SAND_CARGO, Digger);
        Frames((int)(2 / Clock.Step));
        tip.AddVolume(0.5f, GroundType.SAND_CARGO, Digger);
        Frames((int)(2 / Clock.Step));
        Assert.Equal(0, Earned);
        Assert.Equal(GroundType.SAND_CARGO, tip.UnloadMaterial);

        Frames((int)(1.5f / Clock.Step));
        Assert.Equal(375, Earned);
        Assert.Equal(GroundType.NONE, tip.UnloadMaterial);
        Frames((int)(4 / Clock.Step));
        Assert.Equal(375, Earned);
    }

    /// <summary>
    /// The sand is paid by the drive out and back, without the usual wait. The gravel is paid by
    /// the first Reset, 500 for one unit, which makes 875; the second Reset finds nothing left to
    /// pay.
    /// </summary>
    [Fact]
    public void Whoever_comes_next_or_leaves_the_game_takes_nobodys_pay()
    {
        tip.AddVolume(1, GroundType.SAND_CARGO, Digger);
        Move(500, 500);
        Move(300, 300);
        Assert.Equal(375, Earned);

        tip.AddVolume(1, GroundType.GRAVEL_CARGO, Digger);
        tip.Reset();
        tip.Reset();
        Assert.Equal(875, Earned);
    }

    /// <summary>
    /// No frame is run between the restart and the check, so the pay has to be booked within the
    /// call itself.
    /// </summary>
    [Fact]
    public void Who_leaves_the_game_at_once_is_paid_before_it_is_saved()
    {
        tip.AddVolume(1, GroundType.SAND_CARGO, Digger);
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        Assert.Equal(375, Earned);
    }

    [Fact]
    public void Who_tips_and_drives_off_at_once_is_paid()
    {
        tip.AddVolume(1, GroundType.SAND_CARGO, Digger);
        Move(500, 500);
        Frames((int)(3.5f / Clock.Step));
        Assert.Equal(375, Earned);
    }

    /// <summary>
    /// The chute hangs 5 m up and the given distance beyond the side of the bed. From 1.5 m aside
    /// it must swing over, from 6 m it must stay where it hangs.
    /// </summary>
    [Theory]
    [InlineData(1.5f, true)]
    [InlineData(6, false)]
    public void A_chute_swings_out_to_a_bed_beside_it(float metresAside, bool isReached)
    {
        KrBulkCargoComponent bed = Driven.GetInChildren<KrBulkCargoComponent>()!;
        // The bounds are the bed's own, so half their width leads from its middle to its side, and
        // metresAside is counted from there.
        float halfWidth = (bed.maxBounds.X - bed.minBounds.X) / 2;
        Vector3 mouth = bed.Transform.ToWorldPoint(new(halfWidth + metresAside, 5, 0));
        KrChuteSpout hose = new SceneObject("hose", Locations.Object).Add<KrChuteSpout>();
        hose.Transform.Position = mouth + Vector3.UnitY;
        hose.look = hose.Object.Add<MeshRenderer>();
        hose.Hang(mouth);
        var chute = new SceneObject("chute", Locations.Object);
        chute.Transform.Position = mouth;
        KrGravelPlantUnloader gravel = chute.Add<KrGravelPlantUnloader>(area =>
        {
            area.gravelPlantUId = "Pit";
            area.suppliedMaterial = GroundType.GRAVEL_CARGO;
            area.spout = hose;
        });
        gravel.Init();
        // The swing takes time, so the unloader gets 60 updates with a frame after each. Only then
        // are its position and CanUnload compared.
        for (int i = 0; i < 60; i++)
        {
            gravel.OnUpdate();
            Frames(1);
        }
        Assert.Equal(isReached, gravel.CanUnload);
        Assert.Equal(isReached, Vector3.Distance(chute.Transform.Position, mouth) > 1);
        Assert.Equal(isReached, hose.look.IsCarried); // before others it may fade
    }

    /// <summary>He went to the bank in the seconds before the charge, repaid his loan, and had the load for nothing.</summary>
    [Fact]
    public void What_a_load_costs_is_spent_before_it_is_charged()
    {
        KrGravelPlantUnloader gravel = HangAChuteOverTheBed();
        gravel.Unload(true);
        Frames((int)(3 / Clock.Step));
        gravel.Unload(false);
        // Two seconds are too short for the charge. The money is still there, yet HasMoneyFor
        // refuses the full sum, because the open bill is already counted against it.
        Frames((int)(2 / Clock.Step)); // what was in the air has landed
        Assert.Equal(0, Earned);
        Assert.False(KrEconomyManager.HasMoneyFor(Profile.PlayerMoney));

        KrAdministration.SetGamePaused(true); // a menu opens
        // The pause has settled the bill without a frame being run. The sum is kept so that the
        // 4.5 s afterwards can show that the delayed charge does not come a second time.
        int paid = -Earned;
        Assert.InRange(paid, 1000, 20_000);
        Assert.True(KrEconomyManager.HasMoneyFor(Profile.PlayerMoney));
        KrAdministration.SetGamePaused(false);
        Frames((int)(4.5f / Clock.Step));
        Assert.Equal(-paid, Earned);
    }

    /// <summary>A mission's mixer came full, was emptied into the tip, and was full again when the step began anew.</summary>
    [Fact]
    public void What_a_mission_has_given_is_paid_at_no_tip()
    {
        IdleManager.Add<KrMissionManager>();
        KrMission mission = new SceneObject("Mission").Add<KrMission>();
        KrMissionManager.Instance.currentMission = mission;
        KrBulkCargoComponent bed = Driven.GetInChildren<KrBulkCargoComponent>()!;
        // The 2 in the bed at the time of Note are the company's own, and what is filled in later
        // is the mission's. Own is measured as a volume because the tip is paid by volume and not
        // by fill amount.
        bed.CurrentFillAmount = 2;
        float own = KrMachineLoad.VolumeOf(Driven);
        mission.Gifts.Note(Driven);
        bed.CurrentFillAmount = 8;
        // The gift goes out first: from 8 down to 2 nothing is paid, and the last 2 bring 500 for
        // each unit of volume. The calls change the bed, so their order matters.
        Assert.Equal([0, KrMoney.Round(own * 500)], [Tip(rest: 2), Tip(rest: 0)]);

        // Empties the bed down to rest and hands the tip just the difference in volume. PayOut
        // spares the wait, so the return value is the pay for this one load.
        int Tip(float rest)
        {
            int money = Profile.PlayerMoney;
            float before = KrMachineLoad.VolumeOf(Driven);
            bed.ClearCargo(refreshFillstate: false);
            bed.CurrentFillAmount = rest;
            tip.AddVolume(before - KrMachineLoad.VolumeOf(Driven), GroundType.GRAVEL_CARGO, Digger);
            tip.PayOut();
            return Profile.PlayerMoney - money;
        }
    }

    [Fact]
    public void A_bed_below_the_chute_is_filled_and_charged_to_the_coin()
    {
        KrGravelPlantUnloader gravel = HangAChuteOverTheBed();
        KrBulkCargoComponent bed = Driven.GetInChildren<KrBulkCargoComponent>()!;
        Assert.True(gravel.CanUnload, "the bed is below the chute");
        Assert.Same(gravel, KrGravelPlantUnloader.ActiveUnloader);

        int money = Profile.PlayerMoney;
        // With an empty purse Unload must refuse to begin. The money is given back afterwards, so
        // Earned still counts from the same start.
        Profile.AdjustPlayerMoney(-money);
        gravel.Unload(true);
        Assert.False(gravel.IsUnLoading, "nobody gets gravel for nothing");
        Profile.AdjustPlayerMoney(money);

        gravel.Unload(true);
        Frames((int)(3 / Clock.Step));
        gravel.Unload(false);
        Assert.Equal(0, Earned);
        Frames((int)(4.5f / Clock.Step));

        float capacity = KrSkillSystem.SkillProperties.GetEarthCapacityFactor();
        Assert.True(bed.CurrentFillAmount > 1);
        // The price is 1000 for each unit of volume, and the skill's capacity factor turns fill
        // amount into volume. One coin of tolerance is left, since the account holds whole coins.
        Assert.Equal(-bed.CurrentFillAmount * capacity * 1000, Earned, 1.0);

        gravel.Unload(true);
        Driven.DeactivateMachine(); // the driver goes on in another machine
        gravel.OnUpdate();
        Assert.False(gravel.IsUnLoading, "nothing more is poured, and charged, behind the driver's back");
    }

    /// <summary>
    /// Returns an unloader that has the driven bed below it and has been updated once, so CanUnload
    /// can be read at once.
    /// </summary>
    private KrGravelPlantUnloader HangAChuteOverTheBed()
    {
        KrLayerManager.Instance.solidObjects = KrLayerManager.Mask(KrLayer.DigableGround);
        KrBulkCargoComponent bed = Driven.GetInChildren<KrBulkCargoComponent>()!;
        var chute = new SceneObject("chute", Locations.Object);
        chute.Transform.Position = bed.Transform.Position + new Vector3(0, 5, 0);
        KrGravelPlantUnloader gravel = chute.Add<KrGravelPlantUnloader>(static area =>
        {
            area.gravelPlantUId = "Pit";
            area.suppliedMaterial = GroundType.GRAVEL_CARGO;
        });
        gravel.Init();
        // The machine leaves the Pit and enters it again now that the unloader is ready. The bed
        // may have come to rest elsewhere, so the chute is set 5 m above it once more before the
        // update looks for it.
        Move(500, 500);
        Move(300, 300);
        chute.Transform.Position = bed.Transform.Position + new Vector3(0, 5, 0);
        gravel.OnUpdate();
        return gravel;
    }
}
