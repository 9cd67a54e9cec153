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
        foreach (string piece in new[] { "menu", "day_1", "night_1" })
            Resources.Register($"Sound/music/{piece}", () => new SoundClip(piece, 1000, new float[20_000], channels: 2));
        Resources.Register("Sound/ui/MISSION_START", static () => new SoundClip("fanfare", 1000, new float[2000]));
        KrAdministration.CurrentState = KrAdministration.State.StartMenu;
        sound = new SceneObject("sound").Add<KrSoundManager>();
    }

    public void Dispose()
    {
        KrAdministration.CurrentState = KrAdministration.State.None;
        GameLoop.Reset();
        ears.Dispose();
    }

    private static void Frames(double seconds)
    {
        for (int i = 0; i < seconds * 50; i++)
        {
            GameLoop.Frame(0.02f);
            GameLoop.EndFrame();
            if (i < 20) Thread.Sleep(1); // pieces come from another thread
        }
    }

    private string Heard =>
        string.Join(' ',
            sound.Object.GetAllInChildren<SoundSource>().Where(static s => s.IsPlaying && s.Volume > 0.05f && s.Clip!.Channels == 2)
                .Select(static s => $"{s.Clip!.Name} {s.Volume:0.0}"));

    [Fact]
    public void TheMenuHasMusicAndTheGameAPieceNowAndThenThatMakesRoomForFanfares()
    {
        Frames(20);
        Assert.Equal("menu 1.0", Heard);
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Frames(15);
        Assert.Equal("", Heard);
        Frames(17);
        Assert.StartsWith("day_1", Heard);
        KrSoundManager.PlayUISound(KrUISoundId.MISSION_START);
        Frames(1.9);
        Assert.InRange(float.Parse(Heard.Split(' ')[1]), 0.2f, 0.5f);
        Frames(4);
        Assert.InRange(float.Parse(Heard.Split(' ')[1]), 0.8f, 1);
    }

    /// <summary>The band gives way to a calm layer of the same piece when the player rests.</summary>
    [Fact]
    public void TheSiteOfAMissionHasMusicForTheWorkAndForAPause()
    {
        foreach (string layer in new[] { "site", "calm" })
            Resources.Register($"Sound/music/{layer}/epic_1", () => new SoundClip(layer, 1000, new float[200_000], channels: 2));
        KrMission mission = new SceneObject("mission").Add<KrMission>();
        mission.State = KrMissionState.Active;
        IdleManager.Add<KrMissionManager>().currentMission = mission;
        Frames(1);
        sound.Music.ConstructionMusicType = ConstructionMusicType.EPIC;
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Frames(34);
        Assert.Equal("site 1.0", Heard);
        Frames(18);
        Assert.Equal("calm 1.0", Heard);
        sound.ReportPlayerAction();
        Frames(3);
        Assert.StartsWith("site", Heard);
    }
}
