namespace Journeys;

// Journeys that are stages of a longer one.
public abstract partial class Journey
{
    /// <summary>Goes on in the game, the window and the report of a longer journey.</summary>
    protected void Join(Journey longer)
    {
        allowedErrors = longer.allowedErrors;
        errors = longer.errors;
        worldCopy = longer.worldCopy;
        window = longer.window;
        IsWatched = longer.IsWatched;
    }
}
