namespace Kr.Sound;

public sealed partial class KrMusic
{
    /// <summary>Plays one piece at a time. Each takes megabytes, so it is given back when another comes.</summary>
    private sealed class Deck(SoundSource source)
    {
        private string path = "";

        public bool IsPlaying => source.IsPlaying;

        public bool HasClip => path.Length > 0;

        public float Volume { get => source.Volume; set => source.Volume = value; }

        /// <summary>Seconds until the piece is over.</summary>
        public float SecondsLeft => source.Clip ? source.Clip.Length - (float)source.Position / source.Clip.Rate : 0;

        /// <summary>Begins a piece that has been loaded for this deck.</summary>
        public void Play(string piece, SoundClip? clip, bool loops, float volume, bool startsAnywhere = false)
        {
            Clear();
            path = piece;
            source.Clip = clip;
            source.Loops = loops;
            source.Volume = volume;
            if (clip && startsAnywhere) source.Position = rnd.Next(clip.SampleCount);
            source.Play();
        }

        public void Restart()
        {
            if (source.Clip) source.Play();
        }

        public void Clear()
        {
            source.Stop();
            source.Clip = null;
            if (path.Length > 0) Resources.Release<SoundClip>(path);
            path = "";
        }
    }
}
