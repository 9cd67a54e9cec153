namespace Kr.VisualFx;

/// <summary>Keeps a particle effect moving while the game is paused, and has it there from the beginning.</summary>
public sealed class KrGamePausedParticles : KrBehaviour, IFrameHook
{
    private const float StandingStill = 0.01f;

    public Particles? ps;

    protected override void OnStart()
    {
        base.OnStart();
        if (ps) ps.PlaySettled();
    }

    void IFrameHook.OnFrame()
    {
        if (ps && Clock.Scale < StandingStill) ps.Advance(Clock.UnscaledDelta);
    }
}
