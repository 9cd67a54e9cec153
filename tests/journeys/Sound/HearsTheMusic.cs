using Kr.Content.Sounds.Music;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// A piece of each kind is played to its end, on a voice that played a loop before. All are about as loud, and none gets stuck in a groove.
/// Each is kept in out/HearsTheMusic-PIECE.wav. The other pieces' loudness is measured where they are made, in MusicTests.
/// </summary>
public sealed class HearsTheMusic : SoundJourney
{
    /// <summary>Loudness units between the quietest and the loudest piece.</summary>
    private const float Spread = 3;

    /// <summary>Seconds of the game in a frame: nothing is seen here, and less would take longer.</summary>
    private const float LongFrame = 0.2f;

    private const double Stuck = 0.99;

    protected override int LongestPlay => 120;

    protected override void Begin() => new SceneObject("Ears").Add<Camera>();

    protected override void PlayAndListen()
    {
        SoundSource loop = AddSource();
        loop.Clip = new SoundClip("tone", 32000, [.. Enumerable.Range(0, 3200).Select(static i => 0.1f * MathF.Sin(i * MathF.Tau / 100))]);
        loop.Loops = true;
        loop.Play();
        Pass(0.5f);
        loop.Stop();

        SoundSource deck = AddSource();
        float quietest = 0, loudest = -100;
        // The next pieces are made while one is heard.
        foreach (var (path, piece) in TuneList.All.DistinctBy(static piece => piece.Path.Split('/')[2]).AsParallel().AsOrdered()
            .Select(static piece => (piece.Path, piece.Make())))
        {
            deck.Clip = piece;
            deck.Play();
            float loudness = LoudnessOf(path, () => Hear(deck));
            quietest = MathF.Min(quietest, loudness);
            loudest = MathF.Max(loudest, loudness);
            double groove = Groove();
            Expect(groove < Stuck, $"{path} goes on ({groove:0.000})");
            Save($"{Name}-{path[(path.IndexOf("music/", StringComparison.Ordinal) + 6)..]}");
        }
        Expect(loudest - quietest < Spread, $"all pieces are about as loud ({quietest:0.0} to {loudest:0.0} LU)");
    }

    private static void Hear(SoundSource deck)
    {
        while (deck.IsPlaying)
        {
            GameLoop.Frame(LongFrame);
            GameLoop.EndFrame();
        }
    }

    private static SoundSource AddSource() => new SceneObject("Deck").Add<SoundSource>(static source => source.InWorld = 0);
}
