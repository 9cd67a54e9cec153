namespace Kr;

/// <summary>Has the camera for a while, and gives it back at once when the player has seen enough.</summary>
internal interface IFilm
{
    void Skip();
}
