namespace Kr.Persistence;

/// <summary>The pipe on a drilling rig.</summary>
public sealed class KrDrillingPipeConnecterComponentPersistence : KrAttachedCargoPersistence;
