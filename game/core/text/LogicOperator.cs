namespace Kr;

/// <summary>How a condition of a list is joined with those before it.</summary>
public enum LogicOperator { AND = 0, OR = 1 }
