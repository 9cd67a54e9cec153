namespace Kr.Persistence;

/// <summary>Marks an object of the world that saved games know.</summary>
[Unused]
public class KrStaticPersistenceObject : KrBehaviour;
