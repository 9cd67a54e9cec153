using System.Collections;
using Kr.Sound;

namespace Kr.Mission;

/// <summary>Plays a piece of music once.</summary>
public sealed class KrActionPlayMusic : KrMissionAction
{
    /// <summary>The name of the piece among the music.</summary>
    public string clip = "";

    public override bool ExecuteOnSkipOverride => false;

    public override bool UpdateOnGamePausedOverride => true;

    public override IEnumerator DoAction()
    {
        KrSoundManager.Instance.Music.InvokeMusic(clip);
        yield break;
    }
}
