namespace Kr.Engine;

/// <summary>Lets all playing sounds move on in each frame and hands the loudest to the device, if there is one.</summary>
public static class SoundMixer
{
    private static SoundDevice? device;

    /// <summary>Loudspeakers or a recording take the sounds.</summary>
    public static bool HasDevice => device is not null;

    /// <summary>Sounds that are being played, heard or not.</summary>
    public static int PlayingCount => SoundSource.Playing.Count;

    /// <summary>Opens the computer's loudspeakers. Without any the game is silent.</summary>
    public static void OpenLoudspeakers() => Use(SoundDevice.OpenLoudspeakers());

    /// <summary>Records what is played in place of playing it; see <see cref="SoundRecording"/>.</summary>
    internal static void Use(SoundDevice? other)
    {
        device?.Dispose();
        device = other;
    }

    public static void Close() => Use(null);

    /// <summary>
    /// Nothing is heard until the next frame, in which all goes on where it was: without frames a loop would drone on for ever.
    /// </summary>
    internal static void Rest() => device?.Show([]);

    /// <summary>Called by the game loop when the scene is set.</summary>
    public static void Frame()
    {
        float seconds = Clock.UnscaledDelta;
        SoundListener.Follow(seconds);
        List<SoundSource> playing = SoundSource.Playing;
        for (int i = playing.Count - 1; i >= 0; i--)
            if (!playing[i].Advance(seconds)) playing.RemoveAt(i);
        device?.Show(playing);
    }
}
