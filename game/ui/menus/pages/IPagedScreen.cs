namespace Kr.UI;

/// <summary>A screen with several pages, which the gamepad's shoulder buttons turn.</summary>
public interface IPagedScreen
{
    /// <summary>1 to the next page, -1 to the one before. False when there is none.</summary>
    bool TurnPage(int by);

    /// <summary>False where the shoulder buttons go on to the next room at once.</summary>
    bool HasPages => true;
}
