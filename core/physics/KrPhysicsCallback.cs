namespace Kr.KrPhysics;

/// <summary>The moments of a touch that a component wants to know of.</summary>
[Flags]
public enum KrPhysicsCallback { Enter = 1, Stay = 2, Exit = 4 }
