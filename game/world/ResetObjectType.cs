namespace Kr;

/// <summary>Why an object is reset.</summary>
public enum ResetObjectType { ResetDrive = 0, ResetFunction = 1, SetPosition = 2, ResetHomebase = 3 }
