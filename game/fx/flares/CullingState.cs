namespace Kr.VisualFx;

/// <summary>Whether a flare still takes part in the mesh of all flares.</summary>
public enum CullingState { Visible = 0, CullCountDown = 1, CanCull = 2, Culled = 3, NeverCull = 4 }
