/*
 * Lists the comparisons for KrSearchFilter, whose methods each accept some of them.
 */
namespace Kr;

public enum ConditionOperator { EQUALS = 0, CONTAINS = 1, GREATER_THAN = 2, LESS_THAN = 3, NOT_EQUALS = 4, NOT_CONTAINS = 5 }
