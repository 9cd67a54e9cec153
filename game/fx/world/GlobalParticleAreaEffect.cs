namespace Kr.VisualFx;

/// <summary>What the wind carries in a region.</summary>
public enum GlobalParticleAreaEffect { DESERT_DUST = 0, LEAFES = 1, NEWSPAPERS = 2 }
