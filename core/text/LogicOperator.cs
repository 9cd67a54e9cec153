namespace Kr;

/// <summary>The way in which a condition of a list is joined with those before it.</summary>
public enum LogicOperator { AND = 0, OR = 1 }
