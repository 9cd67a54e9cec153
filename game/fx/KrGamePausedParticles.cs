namespace Kr.VisualFx;

/// <summary>Keeps a particle effect moving while the game is paused.</summary>
public sealed class KrGamePausedParticles : KrBehaviour, IFrameHook
{
    private const float StandingStill = 0.01f;

    public Particles? ps;

    void IFrameHook.OnFrame()
    {
        if (ps && Clock.Scale < StandingStill) ps.Advance(Clock.UnscaledDelta);
    }
}
