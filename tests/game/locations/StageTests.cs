/*
 * Checks how the location manager follows the player through the regions, remembers his last yard,
 * opens stages and barriers, and puts machines back that are lost, drowned or fallen. The tests
 * act through Move, SetObject or calls on Locations, and then compare its state with the messages
 * gathered in Events and Shown. Barrier objects come from factories in Resources, so a test
 * registers these before the call to SetEvoStageBarriers that makes them.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;

namespace Game.Tests;

public sealed class StageTests : LocationFixture
{
    [Fact]
    public void The_driver_is_told_of_each_region_once()
    {
        // The step from 500 to 600 stays within EVO1 and must add nothing; the step to 1500
        // crosses a border and adds one "out" and one "in". Messages about homebases are filtered
        // out, as they come through the same list.
        Move(500, 500);
        Move(600, 500);
        Move(1500, 500);
        Assert.Equal(["out of EVO1", "in EVO2"], Events.Where(static told => told.Contains("EVO") && !told.Contains("Home")));
        Assert.Equal(KrEVOStage.EVO2, Locations.GetCurrentStage());
        // Asked with None, GetBankID answers for EVO2, the stage just reached. A point outside the
        // regions gives a list that holds None, not an empty one.
        Assert.Equal("BankEVO2", KrLocationManager.GetBankID(KrEVOStage.None));
        Assert.Equal([KrEVOStage.None], Locations.GetStagesOfPoint(new(-5, 0, -5)));
    }

    [Fact]
    public void Home_is_the_yard_where_the_player_was_last_whatever_is_brought_to_other_yards()
    {
        Profile.PlayerUnlockedEvoStageBarriers = KrEVOStage.EVO2;
        Place("HomebaseEVO2", KrLocationType.Homebase, new(1500, 10, 500));
        Assert.Equal(Home, Locations.LastHomebase);
        Move(1500, 500);
        Assert.Equal("HomebaseEVO2", Locations.LastHomebase);

        // The purchase puts a loader on the first yard while the player stays on the second, so a
        // yard that followed machines instead of the player would show up here.
        Assert.True(Fleet.BuyVehicle(Loader, Home));
        Frames(2);
        Assert.True(Entry(Loader).IsOnLocation(Home));
        Assert.Equal("HomebaseEVO2", Locations.LastHomebase);

        Move(1800, 500);
        // Starting a game must not reset the yard by itself: at 1800 the second yard is kept, and
        // the first returns after the player has gone to (300, 300).
        KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(true));
        Assert.Equal("HomebaseEVO2", Locations.LastHomebase);
        Move(300, 300);
        KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(true));
        Assert.Equal(Home, Locations.LastHomebase);
    }

    /// <summary>Also in the first frame, when nobody has looked yet where the machine is.</summary>
    [Fact]
    public void A_lost_machine_comes_back_to_the_region_in_which_the_company_is_loaded()
    {
        KrLocation yard = Place("HomebaseEVO3", KrLocationType.Homebase, new(2500, 10, 500), 60);
        yard.jumpPoints = [new(new(2500, 10, 500), Quaternion.Identity)];
        Own(Loader);
        KrMachine lost = Entry(Digger).machineInstance!;
        lost.SetObject(new(-500, 10, 500), Quaternion.Identity, SetObjectParams.IgnoreCenterOffset,
            ResetObjectType.SetPosition);
        // No frame runs between this placing and BringBack, so the region must be found from where
        // the driven machine stands now. The lost one is then expected at the jump point, x =
        // 2500.
        Driven.SetObject(new(2300, 10, 500), Quaternion.Identity, SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);
        KrAdministration.BringBack(Driven);
        Assert.Equal(2500, lost.GetPosition().X, 10f);
    }

    [Theory]
    [InlineData(KrEVOStage.EVO2, true)]
    [InlineData(KrEVOStage.EVO3, false)] // a stage is left out
    public void A_company_moves_in_and_everybody_learns_of_it_once(KrEVOStage stage, bool isToldOfHomebase)
    {
        Profile.PlayerUnlockedEvoStageBarriers = KrEVOStage.EVO3;
        Place($"Homebase{stage}", KrLocationType.Homebase, new(stage == KrEVOStage.EVO2 ? 1500 : 2500, 10, 500));

        Locations.UnlockEvoStage(stage);

        Assert.Equal(stage, Profile.PlayerUnlockedEVOStage);
        Assert.True(Locations.GetLocation($"Homebase{stage}")!.Discovered);
        // The yard counts as discovered in both cases, but its own message is expected for EVO2
        // and not when EVO3 is reached directly.
        Assert.Equal(isToldOfHomebase ? [$"unlocked {stage}", $"found Homebase{stage}"] : [$"unlocked {stage}"], Events);
    }

    [Fact]
    public void Barriers_go_one_after_the_other_and_come_back_for_a_company_that_has_not_opened_them()
    {
        Resources.Register("EVOI_Barrier", static () => new SceneObject("first"));
        Resources.Register("EVOII_Barrier", static () => new SceneObject("second"));
        // Windows shown during the setup would otherwise be counted below.
        Shown.Clear();

        Locations.SetEvoStageBarriers(KrEVOStage.EVO1, updateProfile: true);
        // The barrier fields are objects read as truth values: true while the barrier stands,
        // false once it is gone.
        Assert.True(Locations.evo1Barries && Locations.evo2Barries);
        Assert.Empty(Shown);

        Locations.SetEvoStageBarriers(KrEVOStage.EVO2, updateProfile: true);
        Assert.True(!Locations.evo1Barries && Locations.evo2Barries);
        Assert.Equal(["window"], Shown);
        Assert.Equal(KrEVOStage.EVO2, Profile.PlayerUnlockedEvoStageBarriers);

        Locations.SetEvoStageBarriers(KrEVOStage.EVO3, updateProfile: true);
        Assert.True(!Locations.evo1Barries && !Locations.evo2Barries);

        // Going back to a lower stage has to make both barriers anew, which is why the resources
        // are factories.
        Locations.SetEvoStageBarriers(KrEVOStage.EVO1, updateProfile: false);
        Assert.True(Locations.evo1Barries && Locations.evo2Barries);
    }

    /// <summary>Whoever came back to the last flight of the mission that opens the border saw it closed again.</summary>
    [Fact]
    public void A_border_that_a_loaded_mission_has_opened_is_open_once_the_barriers_are_made()
    {
        Resources.Register("EVOI_Barrier", static () => new SceneObject("first"));
        Resources.Register("EVOII_Barrier", static () => new SceneObject("second"));

        // There is no barrier to hide yet, so the wish must be kept until the next call makes
        // them. EVO2 names the region being opened, and the border to it is evo1Barries.
        Locations.ShowBarriers(KrEVOStage.EVO2, areShown: false);
        Locations.SetEvoStageBarriers(KrEVOStage.EVO1, updateProfile: true);
        Assert.False(Locations.evo1Barries!.ActiveSelf);
        Assert.True(Locations.evo2Barries!.ActiveSelf);

        Locations.ShowBarriers(KrEVOStage.EVO2, areShown: true); // the mission is given up
        Assert.True(Locations.evo1Barries!.ActiveSelf);
    }

    /// <summary>The mission that opens it can also be played when it is open already, and then hides no barriers.</summary>
    [Theory, InlineData(KrEVOStage.EVO1), InlineData(KrEVOStage.EVO2)]
    public void A_border_that_a_mission_has_opened_is_closed_for_the_next_company(KrEVOStage unlocked)
    {
        Resources.Register("EVOI_Barrier", static () => new SceneObject("first"));
        Resources.Register("EVOII_Barrier", static () => new SceneObject("second"));
        Locations.SetEvoStageBarriers(unlocked, updateProfile: true);
        Locations.ShowBarriers(KrEVOStage.EVO2, areShown: false);

        // Stop has to drop the remembered opening also when EVO2 was unlocked and there was no
        // first barrier to hide. No frame is run before the next company's barriers are made.
        Locations.StartRoutine(Locations.Stop());
        Locations.SetEvoStageBarriers(KrEVOStage.EVO1, updateProfile: true);
        Assert.True(Locations.evo1Barries!.ActiveSelf);
    }

    [Fact]
    public void Who_drives_into_the_river_or_falls_is_put_back_but_bridges_are_safe()
    {
        Locations.jumpPoints = [new(new(500, 10, 800), Quaternion.Identity)];
        // The corners are pairs of x and z: a strip from x = 600 to 700. Being above it is
        // allowed; height 4 is below its surface of 5 and sends the machine to the jump point at z
        // = 800.
        Locations.waterResetBounds = [new() { bounds = [new(600, 0), new(600, 1000), new(700, 1000), new(700, 0)], surface = 5 }];
        Move(650, 500);
        Assert.Equal(650, Driven.GetPosition().X, 0.1f);

        Driven.SetObject(new(650, 4, 500), Quaternion.Identity, SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);
        Frames(2);
        Assert.Equal(800, Driven.GetPosition().Z, 3f);

        // This point is outside the strip, so its height is what must bring the machine back.
        Driven.SetObject(new(300, 100.5f, 300), Quaternion.Identity, SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);
        Frames(2);
        Assert.Equal(800, Driven.GetPosition().Z, 3f);
    }
}
