/*
 * Checks which piece of music plays in the start menu, in the game, in a menu, on a mission's site
 * and after a result. The constructor registers short silent pieces and sets the state before it
 * adds the sound manager, so that the manager finds both. The tests change the state or call the
 * manager's Music, let seconds of game time pass and compare Heard, which names the audible pieces
 * with their volumes. State and thread setting are static, so Dispose puts them back.
 */
using Kr;
using Kr.Engine;
using Kr.Mission;
using Kr.Sound;

namespace Game.Tests;

public sealed class MusicTests : IDisposable
{
    private readonly SoundRecording ears = new();
    private readonly KrSoundManager sound;

    public MusicTests()
    {
        GameLoop.Reset();
        MainThread.WaitsForWork = true; // pieces come from another thread
        foreach (string piece in new[] { "start/intro", "start/loop", "explorer/EVO1/day", "night/night", "menu/INGAME" })
            Resources.Register($"Sound/music/{piece}", () => Piece(piece.Split('/')[^1], 10));
        // 2000 samples at 1000 a second last 2 seconds. The clip isn't made with two channels as
        // the pieces are, which keeps it out of Heard.
        Resources.Register("Sound/ui/MISSION_START", static () => new SoundClip("fanfare", 1000, new float[2000]));
        KrAdministration.CurrentState = KrAdministration.State.StartMenu;
        sound = new SceneObject("sound").Add<KrSoundManager>();
    }

    public void Dispose()
    {
        KrAdministration.CurrentState = KrAdministration.State.None;
        MainThread.WaitsForWork = false;
        GameLoop.Reset();
        ears.Dispose();
    }

    /// <summary>
    /// Both channels share the array, so a second takes 2000 values.
    /// </summary>
    private static SoundClip Piece(string name, int seconds) => new(name, 1000, new float[2000 * seconds], channels: 2);

    /// <summary>
    /// Runs 50 frames of 0.02 seconds for each second, so the times in the tests are game time and
    /// not real time.
    /// </summary>
    private static void Frames(double seconds)
    {
        for (int i = 0; i < seconds * 50; i++)
        {
            GameLoop.Frame(0.02f);
            GameLoop.EndFrame();
        }
    }

    /// <summary>Name and volume of each piece that is heard.</summary>
    private string Heard =>
        string.Join(' ',
            sound.Object.GetAllInChildren<SoundSource>().Where(static s => s.IsPlaying && s.Volume > 0.05f && s.Clip!.Channels == 2)
                .Select(static s => $"{s.Clip!.Name} {s.Volume:0.0}"));

    /// <summary>
    /// Takes the second word of Heard, so a piece must be audible; with two of them it is the
    /// volume of the first.
    /// </summary>
    private float Volume => float.Parse(Heard.Split(' ')[1]);

    [Fact]
    public void TheStartMenuHasAnIntroAndALoopAndTheGameAPieceNowAndThen()
    {
        Frames(2);
        Assert.Equal("intro 1.0", Heard);
        // After 22 seconds the intro of 10 seconds is over, and only the loop may be left.
        Frames(20);
        Assert.Equal("loop 1.0", Heard);
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Frames(15);
        Assert.Equal("", Heard);
        Frames(17);
        Assert.Equal("day 1.0", Heard);
        KrSoundManager.PlayUISound(KrUISoundId.MISSION_START);
        Frames(1.9);
        Assert.InRange(Volume, 0.2f, 0.5f); // makes room for the fanfare
        Frames(4);
        Assert.InRange(Volume, 0.8f, 1);
        // Nearly 14 seconds have passed since the piece was heard, more than its length of 10.
        Frames(8);
        Assert.Equal("", Heard);
    }

    [Fact]
    public void ASuccessIsHeardInPlaceOfThePieceThatPlays()
    {
        Resources.Register("Sound/music/success/short", static () => Piece("success", 4));
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Frames(33);
        Assert.Equal("day 1.0", Heard);
        sound.Music.Celebrate(isLong: false);
        Frames(1);
        Assert.Equal("success 1.0", Heard);
        // Five seconds after the call the success of 4 seconds is over, and the piece it replaced
        // must not come back.
        Frames(4);
        Assert.Equal("", Heard);
    }

    [Fact]
    public void AResultThatNobodyCelebratesHasMusicToo()
    {
        Resources.Register("Sound/music/success/none", static () => Piece("evening", 20));
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Frames(33);
        sound.Music.Accompany(); // what plays goes on
        Frames(2);
        Assert.Equal("day 1.0", Heard);
        Frames(10);
        Assert.Equal("", Heard);
        // Now nothing plays, so the same call that changed nothing before has to start a piece.
        sound.Music.Accompany();
        Frames(2);
        Assert.Equal("evening 1.0", Heard);
    }

    [Fact]
    public void NoPieceReturnsBeforeAllOthersWereHeard()
    {
        // Four pieces are added to the "day" that the constructor registered in the same folder.
        const int Pieces = 5;
        for (int i = 1; i < Pieces; i++) {
            string name = $"day {i}";
            Resources.Register($"Sound/music/explorer/EVO1/{i}", () => Piece(name, 1));
        }
        var heard = new List<string>();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Frames(1);
        for (int i = 0; i < 2 * Pieces; i++)
        {
            int before = ears.Starts.Count;
            sound.Music.PlayContextualTrack();
            Frames(0.2);
            // Takes the first start since the call, whatever else may have started after it.
            heard.Add(ears.Starts[before].Clip);
        }
        Assert.Equal(Pieces, heard.Take(Pieces).Distinct().Count());
        // The second round must repeat the order of the first, which is stricter than merely
        // leaving no piece out.
        Assert.Equal(heard.Take(Pieces), heard.Skip(Pieces));
    }

    [Fact]
    public void AMenuTakesOverAfterAWhileAndGivesTheMusicBack()
    {
        // Replaces the piece of 10 seconds, which would end before the menu gives the music back.
        Resources.Register("Sound/music/explorer/EVO1/day", static () => Piece("day", 200));
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Frames(33);
        Assert.Equal("day 1.0", Heard);
        KrAdministration.CurrentState |= KrAdministration.State.Menu;
        Frames(9);
        Assert.Equal("day 1.0", Heard);
        Frames(12);
        // Looks only at the name in front, since the volume may still be changing.
        Assert.StartsWith("INGAME", Heard);
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Frames(14);
        Assert.StartsWith("day", Heard);
    }

    /// <summary>The band gives way to a calm layer of the same piece when the player rests.</summary>
    [Fact]
    public void TheSiteOfAMissionHasMusicForTheWorkAndForAPause()
    {
        foreach (string layer in new[] { "site", "calm" }) Resources.Register($"Sound/music/{layer}/EPIC/one", () => Piece(layer, 100));
        KrMission mission = new SceneObject("mission").Add<KrMission>();
        mission.State = KrMissionState.Active;
        // The mission has to be active and current before the game state is set, or the explorer
        // piece would be a fitting choice as well.
        IdleManager.Add<KrMissionManager>().currentMission = mission;
        Frames(1);
        sound.Music.ConstructionMusicType = ConstructionMusicType.EPIC;
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Frames(34);
        Assert.Equal("site 1.0", Heard);
        // No action is reported in these 18 seconds, which counts as rest.
        Frames(18);
        Assert.Equal("calm 1.0", Heard);
        sound.ReportPlayerAction();
        Frames(3);
        Assert.StartsWith("site", Heard);
    }
}
