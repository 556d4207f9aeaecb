export const uncertainPayment = 'We can\'t tell yet whether your payment went through. Check your invoices before paying again.'

export const nothingPaid = 'The cart has changed meanwhile or can\'t be loaded, so nothing was paid. Please look at it and pay again.'

export const tooManyInvoices = 'Too many invoices selected.  Please choose fewer invoices.'
