namespace Kr.Sound;

// Which pieces there are. Content names them by folders; each is made when it is played, and given back afterwards.
public sealed partial class KrMusic
{
    private const string Folder = "Sound/music/";

    /// <summary>The same piece twice: for the work, and for a pause.</summary>
    private sealed record LayeredTrack(string mainClip, string noActionClip = "");

    /// <summary>Pieces that follow each other, from now on always in one order: none returns before all others were heard.</summary>
    private sealed class TrackList(List<LayeredTrack> tracks)
    {
        private int nextClipIndex;

        public LayeredTrack? Next()
        {
            if (tracks.Count == 0) return null;
            LayeredTrack next = tracks[nextClipIndex];
            nextClipIndex = (nextClipIndex + 1) % tracks.Count;
            return next;
        }
    }

    private const string Intro = Folder + "start/intro", StartMenu = Folder + "start/loop", Success = Folder + "success/short",
        NewStage = Folder + "success/long", Unsung = Folder + "success/none";

    private static readonly FastRandom rnd = new();

    private readonly Dictionary<ConstructionMusicType, TrackList> missionClips = [];
    private readonly Dictionary<KrEVOStage, TrackList> explorerClips = [];
    private TrackList explorerNightClips = new([]);

    private void FindPieces()
    {
        foreach (ConstructionMusicType type in Enum.GetValues<ConstructionMusicType>()) missionClips[type] = ListOf($"site/{type}", "calm");
        foreach (KrEVOStage stage in Enum.GetValues<KrEVOStage>()) explorerClips[stage] = ListOf($"explorer/{stage}");
        explorerNightClips = ListOf("night");
    }

    /// <summary>Another folder may hold the same pieces as they are played in a pause.</summary>
    private static TrackList ListOf(string folder, string folderOfPauses = "")
    {
        string path = Folder + folder + "/";
        return new([.. Resources.List<SoundClip>(path).Select(piece => new LayeredTrack(piece,
            folderOfPauses.Length > 0 ? Folder + folderOfPauses + piece[(Folder.Length + folder.IndexOf('/'))..] : ""))
            .OrderBy(static _ => rnd.Next(int.MaxValue))]);
    }

    private static string PathOf(MenuTrackType menu) => $"{Folder}menu/{menu}";
}
