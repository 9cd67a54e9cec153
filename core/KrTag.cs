namespace Kr;

/// <summary>Tags that scene objects can carry.</summary>
public enum KrTag { Untagged = 0, Respawn = 1, Finish = 2, EditorOnly = 3, MainCamera = 4, Player = 5, GameController = 6 }
