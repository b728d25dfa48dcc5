namespace VelnorHttpService;

/// <summary>What every reply of the backend arrives in.</summary>
public sealed class HttpResultDto<T>
{
    public T? Result { get; set; }
    public long? StatusCode { get; set; }
    public HttpErrorDto? Error { get; set; }
}

/// <summary>What a failure arrives in.</summary>
public sealed class HttpErrorResultDto
{
    public long? StatusCode { get; set; }
    public HttpErrorDto? Error { get; set; }
}

public sealed class HttpErrorDto
{
    public int Code { get; set; }
    public string? Message { get; set; }
    public HttpErrorType ErrorType { get; set; }
}

public enum HttpErrorType { NetworkError, HttpError, WebRequestError }

public enum VlnHttpErrorCodes { EmailAlreadyExists = 1000 }

public sealed class PagedResultDto<T>
{
    public int totalCount { get; set; }
    public List<T> items { get; set; } = [];
}

public class PagedFilterRequestDto
{
    public int maxResultCount { get; set; }
    public int skipCount { get; set; }
}

/// <summary>A plain acknowledgement.</summary>
public sealed class ServiceResultMessageDto
{
    public string? Message { get; set; }
}

/// <summary>The acknowledgement of wallets and transfers.</summary>
public sealed class StatusMessage
{
    public string? message { get; set; }
    public bool? status { get; set; }
}

public sealed class RawData
{
    public string? data { get; set; }
}
