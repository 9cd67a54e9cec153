/*
 * Runs KrAdministration with a company in Slot01 and watches when it writes. Scribe is a saved
 * section that counts the saves that reach it and can make some fail; Player answers the questions
 * the game asks on the desktop. The constructor brings the game to the state in which it may save.
 * The tests then ask for saves, pass frames or shut the game down, and compare the count or the
 * money in the reloaded profile.
 */
using System.Collections;
using Kr;
using Kr.Engine;
using Kr.FileSystem;
using Kr.Persistence;
using Kr.UI;

namespace Game.Tests;

/// <summary>When the running game is written, and that a player who quits loses nothing.</summary>
public sealed class AppSavingTests : FleetFixture
{
    /// <summary>Counts the saves.</summary>
    private sealed class Scribe : KrManager<Scribe>, IKrSavedSection
    {
        public int Saves { get; private set; }

        /// <summary>The disk is full for so many saves.</summary>
        public int Failures { get; set; }

        public override IEnumerator Init() { yield break; }

        void IKrSavedSection.OnSave(KrProfileFile file)
        {
            // The count falls with each call. With 2, two saves throw and the third is counted;
            // below zero it does no more harm. Saves therefore holds only those that got through.
            if (Failures-- > 0) throw new IOException("No space left on device");
            Saves++;
        }
    }

    /// <summary>Makes room on the disk when the game asks for it, and has the game try again.</summary>
    private sealed class Player : IDesktop
    {
        public int Asked { get; private set; }

        /// <summary>
        /// Zero is the index of the first button. The count shows how often the game had to ask.
        /// </summary>
        int IDesktop.Ask(string title, string text, IReadOnlyList<string> buttons)
        {
            Asked++;
            return 0;
        }

        bool IDesktop.Open(Uri address) => false;
    }

    public AppSavingTests()
    {
        Own(Digger);
        new SceneObject("ui").Add<KrUIManager>();
        new SceneObject("scribe").Add<Scribe>();
        KrAdministration administration = KrAdministration.Instance;
        // Both switches are turned off before the administration wakes, so that it starts as it
        // does for a player.
        administration.isDevBuild = administration.skipProfileAutoSave = false;
        administration.Wake();
        Frames(150); // the start menu has offered the companies by then
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        // Set by hand, because no world is loaded here and a save is refused while the state is
        // Loading.
        KrAdministration.CurrentState = KrAdministration.State.Game;
    }

    private static int Saves => Scribe.Instance.Saves;

    private static void Save(bool immediately = false) => KrAdministration.Instance.SaveProfile(requestCloudSync: false, immediately);

    [Fact]
    public void Several_requests_of_a_frame_are_one_save()
    {
        Save();
        Save();
        // A request only leaves a mark; the writing comes with the next frames, and by then both
        // requests are one.
        Assert.Equal(0, Saves);
        Frames(2);
        Assert.Equal(1, Saves);
    }

    [Fact]
    public void An_immediate_request_writes_also_what_waits()
    {
        Save();
        Save(immediately: true);
        Assert.Equal(1, Saves);
        // The waiting request must be gone with the immediate one, or these frames would write a
        // second time.
        Frames(2);
        Assert.Equal(1, Saves);
    }

    [Theory]
    [InlineData("quits")]
    [InlineData("goes to another program")]
    [InlineData("leaves for the menu and quits at once")]
    public void Whoever_goes_loses_nothing(string how)
    {
        // This save sets the starting point, so the seven taken off afterwards are the one thing
        // that can be lost. No frame runs between that change and the leaving, so nothing but the
        // leaving itself can write it.
        Save(immediately: true);
        Profile.AdjustPlayerMoney(-7);
        int money = Profile.PlayerMoney;
        if (how.StartsWith("leaves")) KrAdministration.Instance.InitRestartGame(saveProfile: true);
        if (how.Contains("quits")) App.ShutDown();
        else App.SetPaused(true);
        App.SetPaused(false);
        Assert.Equal(money, Reload().PlayerMoney);
    }

    [Fact]
    public void The_hud_warns_from_a_failed_save_to_the_next_good_one()
    {
        KrUIHUDController hud = KrUIHUDController.Instance!;
        Scribe.Instance.Failures = 2;
        // The first two saves fail and the next two succeed. After each, the cloud reports a sync
        // that went well, and that must not hide the warning: the icon stays at 1 twice and goes
        // to 0 only with the third save.
        float[] shown = [.. Enumerable.Range(0, 4).Select(_ =>
        {
            Save(immediately: true);
            hud.ShowSyncIcon(new(inProgress: true, error: false));
            hud.ShowSyncIcon(new(inProgress: false, error: false)); // an earlier save has reached the cloud
            return hud.cGroupSyncIcon.Alpha;
        })];
        Assert.Equal([1, 1, 0, 0], shown);
    }

    [Fact]
    public void Who_leaves_while_the_disk_is_full_can_make_room_and_try_again()
    {
        IDesktop before = Desktop.Current;
        var player = new Player();
        Desktop.Current = player;
        try
        {
            // A save that fails during play asks the player nothing.
            Scribe.Instance.Failures = 1;
            Save(immediately: true);
            Assert.Equal((0, 0), (player.Asked, Saves)); // the game goes on, and saves again later

            Profile.AdjustPlayerMoney(-7);
            int money = Profile.PlayerMoney;
            // On shutting down, each of the two failures leads to a question, and the third
            // attempt writes the money.
            Scribe.Instance.Failures = 2;
            App.ShutDown();

            Assert.Equal(2, player.Asked);
            Assert.Equal(money, Reload().PlayerMoney);
        }
        finally { Desktop.Current = before; }
    }

    [Fact]
    public void A_company_that_is_still_being_loaded_is_not_saved_without_what_has_not_come_yet()
    {
        KrAdministration.CurrentState = KrAdministration.State.Loading;
        Save();
        Frames(2);
        Assert.Equal(0, Saves);
    }

    [Fact]
    public void The_game_saves_itself_every_ten_minutes_but_never_in_the_vehicle_hall()
    {
        KrAdministration.VehicleHallActive = true;
        // In the vehicle hall even an immediate request is refused.
        Save(immediately: true);
        Assert.Equal(0, Saves);
        KrAdministration.VehicleHallActive = false;
        // 601 frames of one second pass the ten minutes once and stay well below twenty, so
        // exactly one save is due.
        for (int i = 0; i < 601; i++)
        {
            GameLoop.Frame(1);
            GameLoop.EndFrame();
        }
        Assert.Equal(1, Saves);
    }
}
