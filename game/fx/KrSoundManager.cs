using System.Collections;

namespace Kr.Sound;

/// <summary>Owns all that is heard.</summary>
public partial class KrSoundManager : KrManager<KrSoundManager>
{
    /// <summary>Metres; sounds of the ground come from there.</summary>
    public float groundHeight;

    /// <summary>The player works with the machine: the music may follow.</summary>
    public void ReportPlayerAction() { }

    /// <summary>A sound of the interface, heard from nowhere in the world.</summary>
    public static void PlayUISound(KrUISoundId id) { }

    public override IEnumerator Init()
    {
        yield return null;
    }
}
