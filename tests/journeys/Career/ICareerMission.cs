namespace Journeys;

/// <summary>A mission that can be played as one of many in the same company.</summary>
public interface ICareerMission
{
    string Id { get; }

    /// <summary>Goes on in a career: accepts the mission, unless it begins by itself, and plays it to its end.</summary>
    void Continue(Journey career);
}
