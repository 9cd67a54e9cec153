namespace Kr.Persistence;

/// <summary>Marks an object of the world that saved games know.</summary>
public class KrStaticPersistenceObject : KrBehaviour;
